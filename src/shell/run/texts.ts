/*
 * Holds translations for the messages around running a program, keyed mostly by their English
 * wording: why it can't start, what it asks, script errors, controller messages, automatic saves,
 * limits of another arm, requests for control and file exports. The code builds one constant table
 * and does nothing else at run time. The rows are checked against Row, and the table then leaves
 * in two ways: its values as the default export, and the type of its keys through the global
 * TextFiles. Code that shows a text asks for it by its key, as the USB export dialog does with
 * 'Eject USB drive'.
 */
import { EN, type Row } from '@/texts/rows'

/**
 * The cells of a row go by position: Chinese, Japanese, Korean, Russian, and in two rows a fifth
 * in English. The compiler can't tell one language from another, so swapped cells show up only on
 * the screen. EN fills a cell where no translation is written. A key with %1 needs %1 in its cells
 * too, though its place in the sentence may differ. The cells of 'Line Number' end in a blank
 * because the number is put right behind: '行号 ' and 12 give '行号 12'.
 */
const run = {
  // Why a program can't run
  'Please connect the robot!': [
    '请连接机器人！',
    'ロボットに接続してください。',
    '로봇을 연결해 주세요!',
    'Подключите робота!',
  ],
  'Robot needs to be powered ON to proceed. Press the On button to turn it on.': [
    '机器人需要上电后才能继续，请按下开机按钮上电。',
    '続行するには、ロボットの電源を入れる必要があります。「電源オン」を押してください。',
    '계속하려면 로봇 전원이 켜져 있어야 합니다. "전원 켜기"를 눌러 주세요.',
    'Чтобы продолжить, включите питание робота кнопкой включения.',
  ],
  'In Linkage Mode another device starts the programs. Choose another mode to do it here.': [
    '联动模式下由其他设备启动程序。如需在此启动，请切换到其他模式。',
    '連動モードでは、ほかの機器がプログラムを開始します。ここで開始するには、別のモードを選択してください。',
    '연동 모드에서는 다른 장치가 프로그램을 시작합니다. 여기서 시작하려면 다른 모드를 선택하세요.',
    'В связанном режиме программы запускает другое устройство. Чтобы запускать их здесь, выберите другой режим.',
  ],
  'Some edits are not confirmed, and a run would not heed them. Confirm or cancel them first.': [
    '有未确认的编辑，运行时不会生效。请先确认或取消。',
    '確認していない編集があり、実行には反映されません。先に確認するか、キャンセルしてください。',
    '확인하지 않은 편집 내용은 실행에 반영되지 않습니다. 먼저 확인하거나 취소해 주세요.',
    'Неподтвержденные изменения не учитываются при запуске. Сначала подтвердите или отмените их.',
  ],
  'SafeguardStop Triggered!': [
    '触发安全停止！',
    '安全停止が作動しました。',
    '안전 정지가 작동했습니다!',
    'Сработала предохранительная остановка!',
  ],
  'SystemEmergencyStop Triggered!': [
    '触发系统紧急停止！',
    'システム非常停止が作動しました。',
    '시스템 비상 정지가 작동했습니다!',
    'Сработала аварийная остановка системы!',
  ],
  'RobotEmergencyStop Triggered!': [
    '触发机器人紧急停止！',
    'ロボット非常停止が作動しました。',
    '로봇 비상 정지가 작동했습니다!',
    'Сработала аварийная остановка робота!',
  ],
  'Robot safety mode is %1. Please confirm and retry!': [
    '机器人安全模式为%1，请确认后重试！',
    'ロボットの安全モードは「%1」です。確認してから、もう一度お試しください。',
    '로봇 안전 모드가 %1입니다. 확인한 후 다시 시도해 주세요!',
    'Режим безопасности робота: %1. Проверьте его и попробуйте еще раз!',
  ],
  'This program is not complete. Please complete the highlighted program nodes and try running this program again.':
    [
      '程序不完整，请完成高亮显示的程序节点后重新运行。',
      'プログラムが完成していません。強調表示されたノードを設定してから、もう一度実行してください。',
      '프로그램이 완성되지 않았습니다. 강조 표시된 노드를 완성한 후 다시 실행해 주세요.',
      'Программа задана не полностью. Заполните выделенные узлы и запустите ее еще раз.',
    ],

  // What a program asks
  Operator: ['操作员', 'オペレーター', '작업자', 'Оператор'],
  true: [EN, EN, EN, EN],
  false: [EN, EN, EN, EN],
  'agv_ts_np.Collision detected in front during task.': [
    '任务中检测到前方碰撞',
    'タスク中に前方の衝突を検出しました',
    '작업 중 전방 충돌이 감지되었습니다',
    'Во время задания обнаружено столкновение спереди',
  ],
  'agv_ts_np.Collision detected at the rear during task.': [
    '任务中检测到后方碰撞',
    'タスク中に後方の衝突を検出しました',
    '작업 중 후방 충돌이 감지되었습니다',
    'Во время задания обнаружено столкновение сзади',
  ],
  'agv_ts_np.Task paused, collision detected in front of the robot. Please check for obstacles and the condition of the touch strip. After removing the obstacle, the task can be resumed.':
    [
      '任务已暂停，检测到机器人前方碰撞。请检查障碍物和触边状态，移除障碍物后可继续任务。',
      'ロボットの前方で衝突を検出したため、タスクを一時停止しました。障害物とバンパーの状態を確認してください。障害物を取り除くと、タスクを再開できます。',
      '로봇 전방에서 충돌이 감지되어 작업이 일시 정지되었습니다. 장애물과 접촉 센서의 상태를 확인해 주세요. 장애물을 치우면 작업을 재개할 수 있습니다.',
      'Задание приостановлено: столкновение спереди робота. Проверьте препятствия и контактную кромку. Уберите препятствие, и задание можно будет продолжить.',
    ],
  'agv_ts_np.Task paused, collision detected at the rear of the robot. Please check for obstacles and the condition of the touch strip. After removing the obstacle, the task can be resumed.':
    [
      '任务已暂停，检测到机器人后方碰撞。请检查障碍物和触边状态，移除障碍物后可继续任务。',
      'ロボットの後方で衝突を検出したため、タスクを一時停止しました。障害物とバンパーの状態を確認してください。障害物を取り除くと、タスクを再開できます。',
      '로봇 후방에서 충돌이 감지되어 작업이 일시 정지되었습니다. 장애물과 접촉 센서의 상태를 확인해 주세요. 장애물을 치우면 작업을 재개할 수 있습니다.',
      'Задание приостановлено: столкновение сзади робота. Проверьте препятствия и контактную кромку. Уберите препятствие, и задание можно будет продолжить.',
    ],
  'agv_ts_np.Cancel task': ['取消任务', 'タスクを中止', '작업 취소', 'Отменить задание'],
  'agv_ts_np.Continue task': ['继续任务', 'タスクを続行', '작업 계속', 'Продолжить задание'],

  // What a program of the mobile base says at its unloading station
  'Waiting for Manual Bin Replacement': [
    '等待人工换筐',
    '手作業でのコンテナ交換待ち',
    '수동 바구니 교체 대기 중',
    'Ожидание ручной замены ящика',
  ],
  'Device has reached the target station. Replace the empty bin promptly, ensure a safe environment, then click Confirm to resume operation.':
    [
      '设备已到达目标站点。请及时换上空筐，确保环境安全后点击“继续”恢复运行。',
      '目標ステーションに到着しました。速やかに空のコンテナに交換し、周囲の安全を確認してから「続行」をタップして運転を再開してください。',
      '장치가 목표 스테이션에 도착했습니다. 즉시 빈 바구니로 교체하고 주변이 안전한지 확인한 후 "계속"을 눌러 운전을 재개해 주세요.',
      'Устройство прибыло на целевую станцию. Поставьте пустой ящик, убедитесь, что рядом безопасно, и нажмите «Подтвердить», чтобы возобновить работу.',
    ],
  'Bin Replacement Completed': [
    '换筐完成',
    'コンテナの交換が完了しました',
    '바구니 교체 완료',
    'Замена ящика завершена',
  ],

  // Script errors
  'Program error': ['程序错误', 'プログラムエラー', '프로그램 오류', 'Ошибка программы'],
  程序错误: ['程序错误', 'プログラムエラー', '프로그램 오류', 'Ошибка программы', 'Program error'],
  'An error occurred in the running program': [
    '运行的程序发生错误',
    '実行中のプログラムでエラーが発生しました',
    '실행 중인 프로그램에서 오류가 발생했습니다',
    'Ошибка в выполняемой программе',
  ],
  'Program node:': ['程序节点：', 'プログラムノード:', '프로그램 노드:', 'Узел программы:'],
  'Program node type:': [
    '程序节点类型：',
    'プログラムノードの種類:',
    '프로그램 노드 유형:',
    'Тип узла программы:',
  ],
  'Error position:': ['错误位置：', 'エラーの位置:', '오류 위치:', 'Место ошибки:'],
  'Line Number': ['行号 ', '行番号 ', '줄 번호 ', 'Номер строки ', 'Line Number '], // the number follows
  'Time:': ['时间：', '時刻:', '시간:', 'Время:'],
  'Not found!': ['未找到！', '見つかりません。', '찾을 수 없습니다!', 'Не найдено!'],
  'Go to program': ['跳转到程序', 'プログラムへ移動', '프로그램으로 이동', 'Перейти к программе'],
  'Advanced view(script)': [
    '高级视图（脚本）',
    '詳細表示（スクリプト）',
    '고급 보기(스크립트)',
    'Подробно (скрипт)',
  ],
  'Script Code': ['脚本代码', 'スクリプトコード', '스크립트 코드', 'Код скрипта'],

  // What the controller reports
  'Unknown error!': [EN, '不明なエラーです。', '알 수 없는 오류!', 'Неизвестная ошибка!'],
  'Reset the encoders': [
    '重置编码器',
    'エンコーダーをリセット',
    '엔코더 초기화',
    'Сбросить энкодеры',
  ],
  'Manual Release': ['手动释放', '手動で解除', '수동 해제', 'Отвести вручную'],
  'Collision Release': ['碰撞释放', '衝突を解除', '충돌 해제', 'Снять остановку'],
  'Manual Release has failed. The arm stays where it is.': [
    '手动释放失败，机械臂保持原位。',
    '手動での解除に失敗しました。アームはその場に止まっています。',
    '수동 해제에 실패했습니다. 로봇암은 그 자리에 멈춰 있습니다.',
    'Отвести манипулятор вручную не удалось. Он остается на месте.',
  ],
  'The collision detection is still off. Please try again.': [
    '碰撞检测仍处于关闭状态，请重试。',
    '衝突検出がまだオフです。もう一度お試しください。',
    '충돌 감지가 아직 꺼져 있습니다. 다시 시도해 주세요.',
    'Обнаружение столкновений все еще выключено. Попробуйте еще раз.',
  ],

  // An input has changed the operating mode
  'Auto-save successful': [
    '自动保存成功',
    '自動保存しました',
    '자동 저장 성공',
    'Автосохранение выполнено',
  ],
  'Auto-save failed': [
    '自动保存失败',
    '自動保存できませんでした',
    '자동 저장 실패',
    'Сбой автосохранения',
  ],
  'Successfully saved files that were unsaved during I/O triggers.': [
    '已成功保存 I/O 触发时未保存的文件。',
    'I/Oの作動時に未保存だったファイルを保存しました。',
    'I/O 트리거 시 저장되지 않은 파일을 저장했습니다.',
    'Файлы, не сохраненные к моменту срабатывания I/O, сохранены.',
  ],
  'Failed to automatically save files when I/O triggered. Try to save again?': [
    'I/O 触发时自动保存文件失败，是否重试？',
    'I/Oの作動時にファイルを自動保存できませんでした。もう一度保存しますか？',
    'I/O 트리거 시 파일을 자동 저장하지 못했습니다. 다시 저장하시겠습니까?',
    'Не удалось автоматически сохранить файлы при срабатывании I/O. Сохранить еще раз?',
  ],

  // The limits of another arm
  'The joint limit data in the current configuration profile does not match the connected robot type. Do you want to power off immediately and correct it?':
    [
      '当前配置文件中的关节限制数据与所连接的机器人型号不匹配，是否立即断电并修正？',
      '現在の構成ファイルの関節制限が、接続中のロボットの型式と一致しません。すぐに電源を切って修正しますか？',
      '현재 구성 파일의 조인트 제한 데이터가 연결된 로봇 기종과 맞지 않습니다. 지금 전원을 끄고 수정하시겠습니까?',
      'Пределы суставов в текущей конфигурации не подходят подключенному роботу. Отключить питание и исправить их сейчас?',
    ],
  'The joint limit data in the current configuration profile does not match the connected robot type. Do you want to correct it immediately?':
    [
      '当前配置文件中的关节限制数据与所连接的机器人型号不匹配，是否立即修正？',
      '現在の構成ファイルの関節制限が、接続中のロボットの型式と一致しません。すぐに修正しますか？',
      '현재 구성 파일의 조인트 제한 데이터가 연결된 로봇 기종과 맞지 않습니다. 지금 수정하시겠습니까?',
      'Пределы суставов в текущей конфигурации не подходят подключенному роботу. Исправить их сейчас?',
    ],

  // Another device asks for the control box
  'Access Control': ['访问控制', 'アクセス制御', '접근 제어', 'Управление доступом'],
  'Device is requesting to take over control of the current connection. Do you want to allow it?': [
    '设备请求接管当前连接的控制权，是否允许？',
    'この機器が現在の接続の操作権を求めています。許可しますか？',
    '이 장치가 현재 연결의 제어권을 요청합니다. 허용하시겠습니까?',
    'Это устройство просит передать ему управление. Разрешить?',
  ],
  Reject: ['拒绝', '拒否', '거부', 'Отклонить'],
  'Agree and disconnect': [
    '同意并断开连接',
    '許可して切断',
    '동의하고 연결 해제',
    'Разрешить и отключиться',
  ],
  'Connection has been disconnected': [
    '连接已断开',
    '接続が切断されました',
    '연결이 해제되었습니다',
    'Соединение разорвано',
  ],
  'Opponent has canceled the access control request': [
    '对方已取消访问控制请求',
    '相手がアクセス制御の要求を取り消しました',
    '상대방이 제어권 요청을 취소했습니다',
    'Другое устройство отозвало запрос на управление',
  ],

  // Files that are brought somewhere
  'Successfully exported log package file %1 to USB drive': [
    '日志包文件 %1 已成功导出到 U 盘',
    'ログパッケージ%1をUSBメモリにエクスポートしました',
    '로그 패키지 파일 %1을(를) USB 메모리로 내보냈습니다',
    'Пакет журналов %1 записан на USB-накопитель',
  ],
  'Eject USB drive': [
    '弹出 U 盘',
    'USBメモリを取り外す',
    'USB 메모리 꺼내기',
    'Извлечь USB-накопитель',
  ],
  'Please do not exit the application during the download process.': [
    '下载过程中请勿退出应用。',
    'ダウンロード中はアプリを終了しないでください。',
    '다운로드 중에는 앱을 종료하지 마세요.',
    'Не закрывайте приложение во время скачивания.',
  ],
  Task: ['任务', 'タスク', '작업', 'Задание'],
  'Task completed': ['任务已完成', 'タスクが完了しました', '작업 완료', 'Задание выполнено'],
  'Task failed: %1': [
    '任务失败：%1',
    'タスクに失敗しました：%1',
    '작업 실패: %1',
    'Сбой задания: %1',
  ],
  'Task cancelled: %1': [
    '任务已取消：%1',
    'タスクを中止しました：%1',
    '작업 취소됨: %1',
    'Задание отменено: %1',
  ],
  'Please release the Stop button in the upper right corner of the software in order to proceed.': [
    '请松开软件右上角的停止按钮后继续操作。',
    '続行するには、画面右上の停止ボタンを解除してください。',
    '계속하려면 화면 오른쪽 위의 정지 버튼을 해제해 주세요.',
    'Чтобы продолжить, разблокируйте кнопку STOP в правом верхнем углу экрана.',
  ],
} satisfies Record<string, Row>

/**
 * The `satisfies` check on the table tests the rows without widening its type, so `run` still
 * knows its exact keys here. Annotated as `Record<string, Row>` instead, it would accept any
 * string as a key, and a mistyped one would look like a real one to the compiler. The literal also
 * guards against a key written twice: TypeScript reports that as an error, while plain JavaScript
 * would silently keep the later row and lose the earlier one.
 */
export default run
/**
 * TypeScript allows this block only in a module, which the import at the top and the export above
 * make of this code. It declares types alone and leaves nothing behind at run time. So it doesn't
 * load or register the table: the values travel only through the default export, and an entry here
 * without that export would promise keys that have no texts behind them.
 */
declare global {
  // Interfaces of the same name merge, so other modules can add their own tables to TextFiles
  // without knowing this one. It has to stay an interface for that, since a type alias can't be
  // declared a second time. The property name must be free as well: another module that declares
  // `run` with a different type gets a compile error instead of a second table.
  interface TextFiles {
    /**
     * The type is taken from the constant, so a new row joins the known keys with no second list
     * to keep in step. Rewording a key, even by one full stop, makes it a different key, and
     * callers that name the old one have to change with it. For example, the USB export dialog
     * passes a file name along with 'Successfully exported log package file %1 to USB drive'; for
     * 'logs.zip' the Russian row then reads 'Пакет журналов logs.zip записан на USB-накопитель'.
     */
    run: typeof run
  }
}
