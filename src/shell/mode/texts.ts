/*
 * Holds the sentences about operating modes in four more languages and adds them to the program's
 * global list of text tables. The English sentence is the key, and its row gives Chinese,
 * Japanese, Korean and Russian, in that order. The only thing that happens at run time is that the
 * object is built and exported; the global declaration exists for the type checker alone and
 * passes on the exact keys.
 */
import type { Row } from '@/texts/rows'

/**
 * A key is matched to the last character, full stops and brackets included, so rewording the
 * English means changing whoever asks for it too. The place in a row decides the language, and the
 * compiler can't tell which language a string is in: two swapped cells go unnoticed until someone
 * reads the screen. [Yes] and [No] are translated within their sentence, whereas MODE
 * MANUAL/LINKAGE stays as it is in every column, because it names a button on the control box.
 */
const mode = {
  'Local Mode': ['本地模式', 'ローカルモード', '로컬 모드', 'Локальный режим'],
  'Remote Mode': ['远程模式', 'リモートモード', '원격 모드', 'Удаленный режим'],
  'Manual Mode (Restricted)': [
    '手动模式（受限）',
    '手動モード（制限付き）',
    '수동 모드(제한)',
    'Ручной (ограничен)',
  ],
  'Mode unknown': ['模式未知', 'モード不明', '모드 알 수 없음', 'Режим неизвестен'],
  'Linkage Mode': ['联动模式', '連動モード', '연동 모드', 'Связанный режим'],
  'Mode password not set.': [
    '未设置模式密码。',
    'モードパスワードが設定されていません。',
    '모드 비밀번호가 설정되지 않았습니다.',
    'Пароль режима не задан.',
  ],
  'Set mode password to activate manual/auto mode.': [
    '请设置模式密码以启用手动/自动模式。',
    '手動/自動モードを使うには、モードパスワードを設定してください。',
    '수동/자동 모드를 사용하려면 모드 비밀번호를 설정해 주세요.',
    'Чтобы включить ручной или автоматический режим, задайте пароль режима.',
  ],
  'Unable to switch operating mode. The program or configure file is not saved. Tap [Yes] to save files and switch the mode, tap [No] to cancel this switch.':
    [
      '无法切换操作模式。程序或配置文件未保存。单击【是】保存文件并切换模式，单击【否】取消切换。',
      '操作モードを切り替えられません。プログラムまたは構成ファイルが保存されていません。「はい」をタップすると保存して切り替え、「いいえ」をタップすると切り替えを中止します。',
      '작동 모드를 전환할 수 없습니다. 프로그램 또는 구성 파일이 저장되지 않았습니다. "예"를 누르면 저장한 후 전환하고, "아니요"를 누르면 전환을 취소합니다.',
      'Нельзя переключить режим: программа или файл конфигурации не сохранены. Нажмите «Да», чтобы сохранить файлы и переключить режим, или «Нет», чтобы отменить переключение.',
    ],
  'No passwd for operational mode switch. Operation denied.': [
    '未设置操作模式切换密码，操作被拒绝。',
    '操作モード切り替え用のパスワードが未設定のため、操作できません。',
    '작동 모드 전환 비밀번호가 없어 작업이 거부되었습니다.',
    'Пароль для смены режима не задан. Действие отклонено.',
  ],
  'Please use the MODE MANUAL/LINKAGE button on the control box to switch in or out of the Link Mode.':
    [
      '请使用控制柜上的 MODE MANUAL/LINKAGE 按钮进入或退出联动模式。',
      '連動モードの切り替えには、コントロールボックスの「MODE MANUAL/LINKAGE」ボタンを使用してください。',
      '연동 모드는 컨트롤 박스의 "MODE MANUAL/LINKAGE" 버튼으로 전환해 주세요.',
      'Включайте и выключайте связанный режим кнопкой «MODE MANUAL/LINKAGE» на шкафу управления.',
    ],
  'Unable to change operational mode. It is currently controlled by the operational mode safety input.':
    [
      '无法更改操作模式，当前由操作模式安全输入控制。',
      '操作モードを変更できません。現在は操作モードの安全入力が制御しています。',
      '작동 모드를 변경할 수 없습니다. 현재 작동 모드 안전 입력이 제어하고 있습니다.',
      'Нельзя сменить режим: сейчас им управляет вход безопасности для режима работы.',
    ],
  'Unable to change operational mode. It is currently controlled by the 3-position switch safety input.':
    [
      '无法更改操作模式，当前由三位开关安全输入控制。',
      '操作モードを変更できません。現在は3ポジションスイッチの安全入力が制御しています。',
      '작동 모드를 변경할 수 없습니다. 현재 3단 스위치 안전 입력이 제어하고 있습니다.',
      'Нельзя сменить режим: сейчас им управляет вход безопасности 3-позиционного переключателя.',
    ],
  'Failed to switch operational mode. Please try again!': [
    '操作模式切换失败，请重试！',
    '操作モードの切り替えに失敗しました。もう一度お試しください。',
    '작동 모드 전환에 실패했습니다. 다시 시도해 주세요!',
    'Не удалось сменить режим. Попробуйте еще раз!',
  ],
  'Change Operational Mode': [
    '更改操作模式',
    '操作モードの変更',
    '작동 모드 변경',
    'Смена режима работы',
  ],
  'Please enter the operational mode password to change the operational mode.': [
    '请输入操作模式密码以更改操作模式。',
    '操作モードを変更するには、操作モードのパスワードを入力してください。',
    '작동 모드를 변경하려면 작동 모드 비밀번호를 입력해 주세요.',
    'Чтобы сменить режим работы, введите пароль режима.',
  ],
  'Operational Mode Password': [
    '操作模式密码',
    '操作モードのパスワード',
    '작동 모드 비밀번호',
    'Пароль режима работы',
  ],
  'Please enter the password to enter expert mode.': [
    '请输入密码以进入专家模式。',
    'エキスパートモードに入るには、パスワードを入力してください。',
    '전문가 모드로 들어가려면 비밀번호를 입력해 주세요.',
    'Чтобы войти в режим эксперта, введите пароль.',
  ],
  'Fixed password': ['固定密码', '固定パスワード', '고정 비밀번호', 'Постоянный пароль'],
} satisfies Record<string, Row>

export default mode
/**
 * Interfaces of one name merge, which lets a text file add its own table without a central list to
 * edit. `satisfies` checks the rows yet keeps the literal keys; with a plain `Record<string, Row>`
 * annotation, `typeof mode` would accept any string as a key.
 */
declare global {
  interface TextFiles {
    mode: typeof mode
  }
}
