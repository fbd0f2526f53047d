/*
 * Holds the translations for choosing a control box and for the mask shown while connecting. The
 * English text is the key, and choose.ts passes several of these keys to t when it asks, refuses
 * or reports. Each row gives the other languages in a fixed order, and the declaration at the end
 * adds the table's type to the global TextFiles, next to those of other text files.
 */
import type { Row } from '@/texts/rows'

const connect = {
  // The choice of a control box
  'Select the Controller IP you want to connect': [
    '请选择要连接的控制柜 IP',
    '接続するコントロールボックスのIPを選択してください',
    '연결할 컨트롤 박스 IP를 선택해 주세요',
    'Выберите IP шкафа управления для подключения',
  ],
  'Enter IP address': ['输入 IP 地址', 'IPアドレスを入力', 'IP 주소 입력', 'Введите IP-адрес'],
  'Connected Control Box:': [
    '已连接控制柜：',
    '接続中のコントロールボックス:',
    '연결된 컨트롤 박스:',
    'Подключенный шкаф управления:',
  ],
  'Robot Arm Model:': [
    '机械臂型号：',
    'ロボットアームの型式:',
    '로봇암 모델:',
    'Модель манипулятора:',
  ],
  'IP List': ['IP 列表', 'IP一覧', 'IP 목록', 'Список IP'],
  'IP Config': ['IP 配置', 'IP設定', 'IP 설정', 'Ввод IP'],
  'Searching for controller IP...': [
    '正在搜索控制柜 IP...',
    'コントロールボックスのIPを検索中...',
    '컨트롤 박스 IP 검색 중...',
    'Поиск IP шкафов управления...',
  ],
  'Controller IP': ['控制柜 IP', 'コントロールボックスIP', '컨트롤 박스 IP', 'IP шкафа'],
  'Controller Name': ['控制柜名称', 'コントロールボックス名', '컨트롤 박스 이름', 'Имя шкафа'],
  'Controller ID': ['控制柜 ID', 'コントロールボックスID', '컨트롤 박스 ID', 'ID шкафа'],
  'Robot Arm Status': ['机械臂状态', 'アームの状態', '로봇암 상태', 'Состояние манипулятора'],
  'Connection Status': ['连接状态', '接続状態', '연결 상태', 'Подключение'],
  DISABLED: ['已禁用', '無効', '비활성', 'Отключен'],
  IDLE: ['空闲', '空き', '사용 가능', 'Свободен'],
  BUSY: ['占用', '使用中', '사용 중', 'Занят'],
  CONNECTED: ['已连接', '接続済み', '연결됨', 'Подключен'],
  recently: ['最近', '最近', '최근', 'Недавний'],
  'IP：': ['IP：', 'IP:', 'IP:', 'IP:', 'IP:'],
  PORT: ['端口', 'ポート', '포트', 'Порт'],
  'Connection to': ['连接到', '接続先', '연결 대상:', 'Подключиться к'],
  'The robot is presently engaged by another client (%1). Please try reconnecting when the robot is idle.':
    [
      '机器人当前正被其他客户端（%1）占用，请在机器人空闲时重新连接。',
      'ロボットは現在、別のクライアント（%1）が使用しています。空いたときに接続し直してください。',
      '로봇을 현재 다른 클라이언트(%1)가 사용하고 있습니다. 사용이 끝난 후 다시 연결해 주세요.',
      'Робот сейчас занят другим клиентом (%1). Подключитесь, когда он освободится.',
    ],
  'This app does not match the Control Version. Please use the corresponding version of app.': [
    '此应用与控制器版本不匹配，请使用对应版本的应用。',
    'このアプリはコントローラーのバージョンと一致しません。対応するバージョンのアプリを使用してください。',
    '이 앱은 컨트롤러 버전과 일치하지 않습니다. 해당 버전의 앱을 사용해 주세요.',
    'Приложение не подходит к версии контроллера. Используйте соответствующую версию.',
  ],
  'This IP address detection is not compliant': [
    '该 IP 地址不合规',
    'このIPアドレスは正しくありません',
    'IP 주소가 올바르지 않습니다',
    'Неверный IP-адрес',
  ],

  // The mask while connecting
  'connecting ...': ['连接中...', '接続中...', '연결 중...', 'Подключение...'],
  '(code: %1) Connection failed, reconnecting... You can stop waiting at any time and return to the Controller IP List.':
    [
      '（代码：%1）连接失败，正在重新连接... 您可以随时停止等待，返回控制柜 IP 列表。',
      '（コード：%1）接続に失敗しました。再接続中です... いつでも待機を中止して、コントロールボックスIP一覧に戻れます。',
      '(코드: %1) 연결에 실패하여 다시 연결하는 중... 언제든지 기다리지 않고 컨트롤 박스 IP 목록으로 돌아갈 수 있습니다.',
      '(код: %1) Нет соединения, переподключение... Вы можете в любой момент прервать ожидание и вернуться к списку IP шкафов управления.',
    ],
  'Reconnected %1 times.': [
    '已重连 %1 次。',
    '再接続の試行：%1回',
    '다시 연결 시도: %1회',
    'Попыток переподключения: %1',
    'Attempts to reconnect: %1',
  ],
  'Restarting, please wait...': [
    '正在重启，请稍候...',
    '再起動中です。お待ちください...',
    '다시 시작하는 중입니다. 잠시만 기다려 주세요...',
    'Перезапуск, подождите...',
  ],
  'reconnecting ...': ['正在重新连接...', '再接続中...', '다시 연결 중...', 'Переподключение...'],
  '(code: 9102) The controller has been disconnected and is trying to reconnect. Tap [CANCEL] to stay on this page, or tap [OK] to return to the homepage to access limited functionality.':
    [
      '（代码：9102）控制器已断开，正在尝试重新连接。点击【取消】留在当前页面，或点击【确认】返回主页使用受限功能。',
      '（コード：9102）コントローラーが切断され、再接続を試みています。「キャンセル」をタップするとこの画面に残り、「確認」をタップするとホームに戻って限られた機能を使えます。',
      '(코드: 9102) 컨트롤러 연결이 끊어져 다시 연결하는 중입니다. "Cancel"을 누르면 이 화면에 남고, "확인"을 누르면 홈으로 돌아가 제한된 기능을 사용할 수 있습니다.',
      '(код: 9102) Контроллер отключился, идет переподключение. Нажмите «Отмена», чтобы остаться на этом экране, или «Подтвердить», чтобы вернуться на главный экран с ограниченными функциями.',
      '(code: 9102) The controller has been disconnected and is trying to reconnect. Tap [Cancel] to stay on this page, or tap [Confirm] to return to the homepage to access limited functionality.',
    ],
} satisfies Record<string, Row>

export default connect
declare global {
  // Merges with the declarations of the other text files, so the member name must be unique among
  // them.
  interface TextFiles {
    /**
     * Taken from the table itself, so a key added or removed above changes the type with no edit
     * here.
     */
    connect: typeof connect
  }
}
