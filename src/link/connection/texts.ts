/*
 * Holds the translations of what the operator reads while a connection is made, lost, taken over
 * or ended, and of the questions on the way. The English text is itself the key, and its row gives
 * Chinese, Japanese, Korean and Russian, in that order. The type of the table is also entered in a
 * global interface, so that its keys are known to the type checker beyond this module.
 */
import type { Row } from '@/texts/rows'

/**
 * A key has to match the text passed to `t` to the letter, with its punctuation, so both change
 * together. `%1` marks where a value goes and must be in each translation of such a text: for the
 * question about a changed program it is the name with `.pro`, as in "demo.pro". No row names its
 * languages; only the position tells them apart.
 */
const connection = {
  // No way to the control box
  'Unable to find the control box corresponding to this IP address:': [
    '找不到该 IP 地址对应的控制柜：',
    'このIPアドレスのコントロールボックスが見つかりません:',
    '이 IP 주소에 해당하는 컨트롤 박스를 찾을 수 없습니다:',
    'По этому IP-адресу не найден шкаф управления:',
  ],
  'No search is possible from here. Enter the IP address.': [
    '此处无法搜索控制柜，请输入 IP 地址。',
    'ここからは検索できません。IPアドレスを入力してください。',
    '여기서는 검색할 수 없습니다. IP 주소를 입력해 주세요.',
    'Поиск отсюда невозможен. Введите IP-адрес.',
  ],
  'Target control box (%1) connection failed, please try again later.': [
    '连接目标控制柜（%1）失败，请稍后重试。',
    'コントロールボックス（%1）に接続できませんでした。しばらくしてからもう一度お試しください。',
    '컨트롤 박스(%1)에 연결하지 못했습니다. 잠시 후 다시 시도해 주세요.',
    'Не удалось подключиться к шкафу управления (%1). Повторите попытку позже.',
  ],
  '(code: 9106) Connection failed. Please re-establish connection with the robot.': [
    '（代码：9106）连接已失效，请重新连接机器人。',
    '（コード：9106）接続が無効になりました。ロボットに接続し直してください。',
    '(코드: 9106) 연결이 끊어졌습니다. 로봇에 다시 연결해 주세요.',
    '(код: 9106) Соединение потеряно. Подключитесь к роботу заново.',
  ],
  'Connection has been taken over': [
    '连接已被接管',
    '接続が引き継がれました',
    '연결이 인계되었습니다',
    'Подключение перехвачено',
  ],
  'Your connection has been taken over by %1 using an administrator code for control': [
    '%1 已使用管理员密码接管您的连接',
    '%1が管理者パスワードを使用して接続を引き継ぎました',
    '%1이(가) 관리자 비밀번호로 연결을 인계받았습니다',
    '%1 перехватил управление с помощью пароля администратора',
  ],

  'Disconnecting...': [
    '正在断开连接...',
    '切断しています...',
    '연결을 해제하는 중...',
    'Отключение от шкафа управления...',
  ],

  // Questions on the way
  'Continue?': ['是否继续？', '続行しますか？', '계속하시겠습니까?', 'Продолжить?'],
  'Program file or configure file is not saved, whether to continue.': [
    '程序文件或配置文件未保存，是否继续。',
    'プログラムファイルまたは構成ファイルが保存されていません。続行しますか？',
    '프로그램 파일 또는 구성 파일이 저장되지 않았습니다. 계속하시겠습니까?',
    'Файл программы или конфигурации не сохранен. Продолжить?',
  ],
  'Unsaved changes': [
    '未保存的更改',
    '保存されていない変更',
    '저장되지 않은 변경 사항',
    'Несохраненные изменения',
  ],
  "The program '%1' was changed and is not saved. Choose whether to continue with the changes.": [
    '程序“%1”已更改，尚未保存。是否保留更改？',
    'プログラム「%1」は変更され、まだ保存されていません。変更を残しますか？',
    '프로그램 "%1"이(가) 변경되었지만 아직 저장되지 않았습니다. 변경 사항을 유지하시겠습니까?',
    'Программа «%1» изменена и не сохранена. Оставить изменения?',
  ],
  'Keep changes': ['保留更改', '変更を残す', '변경 사항 유지', 'Оставить'],
  'Client time is not synchronized with the controller. Do you want to synchronize the client time with the controller?':
    [
      '客户端时间与控制器不同步，是否将客户端时间同步到控制器？',
      'クライアントとコントローラーの時刻がずれています。コントローラーの時刻をクライアントに合わせますか？',
      '클라이언트 시간이 컨트롤러와 동기화되지 않았습니다. 클라이언트 시간을 컨트롤러에 동기화하시겠습니까?',
      'Время клиента не совпадает со временем контроллера. Передать время клиента контроллеру?',
    ],
} satisfies Record<string, Row>

export default connection
/**
 * `satisfies` checks the rows but leaves the exact keys in `typeof connection`; an annotation as a
 * Record would let any string pass for a key. The interface merges with its other declarations, so
 * the member name must be its own.
 */
declare global {
  interface TextFiles {
    connection: typeof connection
  }
}
