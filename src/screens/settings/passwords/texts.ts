/*
 * Holds the translations for the password settings and for taking over a box that another client
 * occupies, keyed by the English text. Each row lists Chinese, Japanese, Korean and Russian in
 * that order. `satisfies` checks the rows against `Row` yet keeps the exact keys, and the
 * declaration at the end adds those keys to the global `TextFiles` interface.
 */
import type { Row } from '@/texts/rows'

/**
 * Keys must stay letter for letter what callers pass to `t`, odd spacing and all: 'No passwd for
 * admin .' has a space before its full stop, and `usePasswordChange` passes the mismatch text with
 * its exclamation mark. Position alone tells the language, so 'Current password' starts with
 * '当前密码' and ends with 'Текущий пароль'; two swapped entries are both still strings, and the type
 * can't tell them apart.
 */
const passwordPanels = {
  'The Admin password is used to unlock the screen and configure the functions in "Home > Setting > Security", and switch between modes for authority.':
    [
      '管理员密码用于解锁屏幕、配置“主页 > 设置 > 安全性”中的功能，以及切换权限模式。',
      '管理者パスワードは、画面のロック解除、「ホーム > 設定 > セキュリティ」の機能の設定、権限モードの切り替えに使用します。',
      '관리자 비밀번호는 화면 잠금 해제, "홈 > 설정 > 보안"의 기능 구성 및 권한 모드 전환에 사용됩니다.',
      'Пароль администратора нужен для разблокировки экрана, настройки функций в разделе «Главная > Настройки > Защита» и смены режима доступа.',
    ],
  'You must enter the mode password when switching to Manual Mode.': [
    '切换到手动模式时必须输入模式密码。',
    '手動モードに切り替えるには、モードパスワードの入力が必要です。',
    '수동 모드로 전환하려면 모드 비밀번호를 입력해야 합니다.',
    'Для перехода в ручной режим нужно ввести пароль режима.',
  ],
  'Only partial functions of the Home, Move, and I/O can be used in Automatic Mode.': [
    '自动模式下只能使用主页、移动和 I/O 的部分功能。',
    '自動モードでは、ホーム、移動、I/Oの一部の機能のみ使用できます。',
    '자동 모드에서는 홈, 이동, I/O의 일부 기능만 사용할 수 있습니다.',
    'В автоматическом режиме доступна лишь часть функций экранов «Главная», «Движение» и I/O.',
  ],
  'The Safety password configures the settings found under "Configure > Safety".': [
    '安全密码用于配置“配置 > 安全”中的设置。',
    '安全パスワードは、「構成 > 安全」の設定を変更するときに使用します。',
    '안전 비밀번호는 "구성 > 안전"의 설정을 변경할 때 사용됩니다.',
    'Пароль безопасности нужен для настроек в разделе «Конфигурация > Безопасность».',
  ],
  'Current password': ['当前密码', '現在のパスワード', '현재 비밀번호', 'Текущий пароль'],
  'New password': ['新密码', '新しいパスワード', '새 비밀번호', 'Новый пароль'],
  'Confirm new password': [
    '确认新密码',
    '新しいパスワードの確認',
    '새 비밀번호 확인',
    'Повторите новый пароль',
  ],
  'Show password': ['显示密码', 'パスワードを表示', '비밀번호 표시', 'Показать пароль'],
  'Confirm that the passwords do not match. Please re-enter them!': [
    '两次输入的密码不一致，请重新输入！',
    'パスワードが一致しません。もう一度入力してください。',
    '비밀번호가 일치하지 않습니다. 다시 입력해 주세요!',
    'Пароли не совпадают. Введите их еще раз!',
  ],
  'Enable Features': ['启用功能', '機能を有効にする', '기능 사용', 'Включить функцию'],
  'Method setting': ['方式设置', '方式の設定', '방식 설정', 'Способы'],
  'Initiate an application': ['发起申请', 'リクエストを送る', '요청 보내기', 'Отправить запрос'],
  "Send takeover request to the current occupied device's tablet. The connection will be established after the other party agrees.":
    [
      '向当前占用设备的平板发送接管请求，对方同意后即可建立连接。',
      '現在使用中のタブレットに引き継ぎをリクエストします。相手が同意すると接続されます。',
      '현재 사용 중인 태블릿에 인계 요청을 보냅니다. 상대방이 동의하면 연결됩니다.',
      'Запрос на передачу управления отправляется на подключенный планшет. Соединение устанавливается после согласия.',
    ],
  'Use administrator password': [
    '使用管理员密码',
    '管理者パスワードを使用する',
    '관리자 비밀번호 사용',
    'Использовать пароль администратора',
  ],
  'Directly input the administrator password to take over control without the need for other party confirmation. Please note that this action will disconnect the current connection.':
    [
      '直接输入管理员密码接管控制，无需对方确认。请注意，此操作会断开当前连接。',
      '管理者パスワードを入力すると、相手の確認なしに操作を引き継ぎます。現在の接続は切断されますのでご注意ください。',
      '관리자 비밀번호를 입력하면 상대방의 확인 없이 제어를 인계받습니다. 현재 연결이 끊어지므로 주의해 주세요.',
      'Пароль администратора позволяет перехватить управление без подтверждения. Учтите, что текущее соединение будет разорвано.',
    ],
  'No passwd for admin .': [
    '未设置管理员密码',
    '管理者パスワードが未設定です',
    '관리자 비밀번호가 없습니다',
    'Пароль администратора не задан',
  ],
  'The current device does not have an administrator password set, so the administrator code takeover function cannot be used. Please go to the settings module to configure the password first':
    [
      '当前设备未设置管理员密码，无法使用管理员密码接管功能。请先前往设置模块配置密码',
      'この機器には管理者パスワードが設定されていないため、パスワードによる引き継ぎは使用できません。先に設定でパスワードを登録してください',
      '현재 장치에 관리자 비밀번호가 설정되어 있지 않아 비밀번호로 인계받을 수 없습니다. 먼저 설정에서 비밀번호를 등록해 주세요',
      'На этом устройстве не задан пароль администратора, поэтому перехват управления по паролю невозможен. Сначала задайте пароль в настройках',
    ],
  'Go to settings': ['前往设置', '設定へ移動', '설정으로 이동', 'К настройкам'],
} satisfies Record<string, Row>

export default passwordPanels
/**
 * An interface declared globally merges with its other declarations, so this adds one property and
 * leaves the rest alone. `declare global` needs a module around it, which the import and the
 * export make of this code.
 */
declare global {
  interface TextFiles {
    /**
     * Taken from the object itself, so a row added or renamed above changes the type with it and
     * no second list of keys has to be kept in step.
     */
    passwordPanels: typeof passwordPanels
  }
}
