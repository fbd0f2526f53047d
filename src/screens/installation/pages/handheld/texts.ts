/*
 * Holds translations for the handheld page, keyed by the English text with which `t` is called.
 * Each row lists Chinese, Japanese, Korean and Russian, in this order; the English is the key
 * itself. The rows are exported as values, and the declaration at the end adds their type to the
 * texts known throughout the program. `wording.ts` asks for its hints by these keys, so a change
 * to a key has to be made in both places.
 */
import type { Row } from '@/texts/rows'

/**
 * The place in a row decides the language, so two swapped texts would still pass the type check
 * and appear under the wrong language. Some keys come in two forms, with and without the sentence
 * about restarting the control cabinet, and they differ in more than that sentence: one says
 * "quick operations", the other "quick operation". Changing either for the sake of uniformity
 * breaks the match with its caller. `satisfies` checks the rows but keeps their exact keys;
 * annotating the constant with the record type would widen them to any string.
 */
const rows = {
  'Communication Error': ['通信错误', '通信エラー', '통신 오류', 'Ошибка связи'],
  Connecting: ['连接中', '接続中', '연결 중', 'Подключение'],
  'Handheld Controller Required (Default)': [
    '必须连接手柄（默认）',
    '手持ちコントローラー必須（デフォルト）',
    '핸드헬드 컨트롤러 필수(기본값)',
    'Ручной пульт обязателен (по умолчанию)',
  ],
  'Use Without Handheld Controller': [
    '无手柄使用',
    '手持ちコントローラーなしで使用',
    '핸드헬드 컨트롤러 없이 사용',
    'Работа без ручного пульта',
  ],
  'Multi-function Button Configuration': [
    '多功能按键配置',
    '多機能ボタンの設定',
    '다기능 버튼 구성',
    'Настройка многофункциональных кнопок',
  ],
  'Back Home': ['回到原点', 'ホームに戻る', '홈으로 이동', 'В исходное положение'],
  'Record feature': ['记录特征点', '特徴点を記録', '특징점 기록', 'Записать точку'],
  'Add Waypoint Variable': [
    '添加路点变量',
    'ウェイポイント変数を追加',
    '웨이포인트 변수 추가',
    'Добавить переменную точки пути',
  ],
  'Connecting the handheld controller enables safety protection and quick operations': [
    '连接手柄可实现安全防护与快捷操作',
    '手持ちコントローラーを接続すると、安全保護とクイック操作が使えます',
    '핸드헬드 컨트롤러를 연결하면 안전 보호와 빠른 조작을 사용할 수 있습니다',
    'Подключенный ручной пульт обеспечивает защиту и быстрые действия',
  ],
  'Connecting the handheld controller enables safety protection and quick operation. Restart the control cabinet after configuration to apply changes':
    [
      '连接手柄可实现安全防护与快捷操作。配置后请重启控制柜使更改生效',
      '手持ちコントローラーを接続すると、安全保護とクイック操作が使えます。設定後、コントロールボックスを再起動して変更を適用してください',
      '핸드헬드 컨트롤러를 연결하면 안전 보호와 빠른 조작을 사용할 수 있습니다. 설정 후 컨트롤 박스를 다시 시작하여 변경 사항을 적용해 주세요',
      'Подключенный ручной пульт обеспечивает защиту и быстрые действия. После настройки перезапустите шкаф управления, чтобы применить изменения',
    ],
  'Before using "Without Handheld Controller", conduct a risk assessment and connect additional external emergency stop hardware':
    [
      '“无手柄使用”前，请进行风险评估并额外连接外部紧急停止装置',
      '「手持ちコントローラーなしで使用」を選ぶ前に、リスクアセスメントを行い、外部の非常停止装置を追加で接続してください',
      '"핸드헬드 컨트롤러 없이 사용" 전에 위험성 평가를 수행하고 외부 비상 정지 장치를 추가로 연결해 주세요',
      'Перед выбором «Работа без ручного пульта» проведите оценку рисков и подключите дополнительное внешнее устройство аварийной остановки',
    ],
  'Before using "Without Handheld Controller", conduct a risk assessment and connect additional external emergency stop hardware. Restart the control cabinet after configuration to apply changes':
    [
      '“无手柄使用”前，请进行风险评估并额外连接外部紧急停止装置。配置后请重启控制柜使更改生效',
      '「手持ちコントローラーなしで使用」を選ぶ前に、リスクアセスメントを行い、外部の非常停止装置を追加で接続してください。設定後、コントロールボックスを再起動して変更を適用してください',
      '"핸드헬드 컨트롤러 없이 사용" 전에 위험성 평가를 수행하고 외부 비상 정지 장치를 추가로 연결해 주세요. 설정 후 컨트롤 박스를 다시 시작하여 변경 사항을 적용해 주세요',
      'Перед выбором «Работа без ручного пульта» проведите оценку рисков и подключите дополнительное внешнее устройство аварийной остановки. После настройки перезапустите шкаф управления, чтобы применить изменения',
    ],
  'Assign shortcut functions to physical controller buttons, with deep trigger logic via I/O settings':
    [
      '为手柄的实体按键分配快捷功能，更复杂的触发逻辑可通过 I/O 设置实现',
      '手持ちコントローラーのボタンにショートカット機能を割り当てます。より複雑なトリガーはI/O設定で設定できます',
      '핸드헬드 컨트롤러의 버튼에 단축 기능을 할당합니다. 고급 트리거 로직은 I/O 설정에서 구성합니다',
      'Назначьте кнопкам пульта быстрые функции. Сложная логика срабатывания задается в настройке I/O',
    ],
  'When the robot is enabled, long press the custom button on the handle to enter HandGuide mode. The user can drag the robot to the target pose. Release the button to exit HandGuide mode.':
    [
      '机器人使能后，长按手柄上的自定义按键进入拖动示教模式，可将机器人拖动到目标位姿。松开按键即退出拖动示教模式。',
      'ロボットが有効なときに手持ちコントローラーのカスタムボタンを長押しすると、ハンドガイドモードになり、ロボットを目標の位置姿勢まで動かせます。ボタンを離すと終了します。',
      '로봇이 활성화된 상태에서 핸드헬드 컨트롤러의 사용자 정의 버튼을 누르고 있으면 직접 교시 모드가 되어 로봇을 목표 포즈로 옮길 수 있습니다. 버튼을 놓으면 직접 교시 모드가 종료됩니다.',
      'Когда робот включен, удерживайте настраиваемую кнопку пульта, чтобы войти в режим ручного ведения и переместить робота в нужную позу. Отпустите кнопку, чтобы выйти из этого режима.',
    ],
  'Please carefully evaluate safety configurations such as robot emergency stop. This setting may affect the safety configuration of the robot.':
    [
      '请仔细评估机器人紧急停止等安全配置，此设置可能影响机器人的安全配置。',
      'ロボットの非常停止などの安全構成を慎重に評価してください。この設定はロボットの安全構成に影響する場合があります。',
      '로봇 비상 정지 등의 안전 구성을 신중히 평가해 주세요. 이 설정은 로봇의 안전 구성에 영향을 줄 수 있습니다.',
      'Внимательно оцените средства безопасности, в том числе аварийную остановку. Эта настройка может повлиять на конфигурацию безопасности робота.',
    ],
} satisfies Record<string, Row>

export default rows
/**
 * Merges into the global interface, to which other text files add their own rows. It is allowed
 * only inside a module, which the import and export make of this code, and it leaves nothing
 * behind at run time.
 */
declare global {
  interface TextFiles {
    /**
     * The name has to be unique among the text files: the home texts use `homePosition`, and
     * declaring one name twice with different types is a compile error.
     */
    handheld: typeof rows
  }
}
