/*
 * Holds the texts of the network panels, one row to a text. The key is the English wording, and
 * the row gives Chinese, Japanese, Korean and Russian in this order. The code in `ports.ts` asks
 * for some of these rows by passing the same wording to `t`, as for the ways to get an address and
 * the faults of one. The table goes out as a value, and its type joins the global `TextFiles`, so
 * a row added here is part of that type without a second entry.
 */
import type { Row } from '@/texts/rows'

/**
 * A key and the text given to `t` have to stay the same, punctuation and spaces included: 'Network
 * Port: ' ends in a space, and the captions in `ADDRESSES` end in a colon. Whoever rewords a key
 * here has to reword it where it is used. The position in a row decides the language, so the order
 * must be the same in each row. `%1` has to stay in each translation, though its place in the
 * sentence may differ: `addressFault` passes the other port's name for it, or its interface if the
 * port has no name.
 */
const networkPanels = {
  'Please set the name and password of the control box AP.': [
    '请设置控制柜热点的名称和密码。',
    'コントロールボックスのアクセスポイントの名前とパスワードを設定してください。',
    '컨트롤 박스 AP의 이름과 비밀번호를 설정해 주세요.',
    'Задайте имя и пароль точки доступа шкафа управления.',
  ],
  'Please tap "Apply" to take effect after setting. The software will disconnect and you can reconnect to the AP.':
    [
      '设置后请点击“应用”使其生效。软件将断开连接，您可以重新连接热点。',
      '設定後に「適用」をタップしてください。接続が切断されますので、アクセスポイントに再接続してください。',
      '설정 후 "적용"을 눌러 주세요. 연결이 끊어지면 AP에 다시 연결할 수 있습니다.',
      'Затем нажмите «Применить». Соединение прервется, и к точке доступа можно будет подключиться заново.',
    ],
  'Modify the AP settings only when the control box is connected to a wired network. If the AP is turned off and the wired network is disconnected, you wil be unable to connect to the robot.':
    [
      '请仅在控制柜已连接有线网络时修改热点设置。如果热点关闭且有线网络断开，将无法连接机器人。',
      'アクセスポイントの設定は、有線ネットワークに接続しているときのみ変更してください。アクセスポイントがオフで有線も切断されていると、ロボットに接続できません。',
      '컨트롤 박스가 유선 네트워크에 연결된 경우에만 AP 설정을 변경해 주세요. AP가 꺼지고 유선 네트워크도 끊기면 로봇에 연결할 수 없습니다.',
      'Меняйте настройки точки доступа, только когда шкаф управления подключен к проводной сети. Без точки доступа и проводной сети подключиться к роботу невозможно.',
    ],
  'Whether to enable the AP:': [
    '是否开启热点：',
    'アクセスポイントを有効にする:',
    'AP 사용:',
    'Включить точку доступа:',
  ],
  'Network Adapter:': ['网卡：', 'ネットワークアダプター:', '네트워크 어댑터:', 'Сетевой адаптер:'],
  'Network name:': ['网络名称：', 'ネットワーク名:', '네트워크 이름:', 'Имя сети:'],
  'Network Password:': [
    '网络密码：',
    'ネットワークパスワード:',
    '네트워크 비밀번호:',
    'Пароль сети:',
  ],
  'Automatic IP acquisition (DHCP)': [
    '自动获取 IP（DHCP）',
    'IPを自動取得（DHCP）',
    'IP 자동 할당(DHCP)',
    'Автоматически (DHCP)',
  ],
  'Manually fetching IP (Static IP)': [
    '手动设置 IP（静态 IP）',
    'IPを手動設定（固定IP）',
    'IP 수동 설정(고정 IP)',
    'Вручную (статический IP)',
  ],
  'IP address:': ['IP 地址：', 'IPアドレス:', 'IP 주소:', 'IP-адрес:'],
  'Subnet mask:': ['子网掩码：', 'サブネットマスク:', '서브넷 마스크:', 'Маска подсети:'],
  'Gateway:': ['网关：', 'ゲートウェイ:', '게이트웨이:', 'Шлюз:'],
  'Preferred DNS server:': [
    '首选 DNS 服务器：',
    '優先DNSサーバー:',
    '기본 DNS 서버:',
    'Основной DNS-сервер:',
  ],
  'Alternative DNS server:': [
    '备用 DNS 服务器：',
    '代替DNSサーバー:',
    '보조 DNS 서버:',
    'Альтернативный DNS-сервер:',
  ],
  'Please enter the IP address': [
    '请输入 IP 地址',
    'IPアドレスを入力してください',
    'IP 주소를 입력해 주세요',
    'Введите IP-адрес',
  ],
  'Please enter the subnet mask': [
    '请输入子网掩码',
    'サブネットマスクを入力してください',
    '서브넷 마스크를 입력해 주세요',
    'Введите маску подсети',
  ],
  'Please enter the gateway': [
    '请输入网关',
    'ゲートウェイを入力してください',
    '게이트웨이를 입력해 주세요',
    'Введите шлюз',
  ],
  'Please enter the DNS server address': [
    '请输入 DNS 服务器地址',
    'DNSサーバーのアドレスを入力してください',
    'DNS 서버 주소를 입력해 주세요',
    'Введите адрес DNS-сервера',
  ],
  'IP conflict, same as %1 IP': [
    'IP 冲突，与 %1 的 IP 相同',
    'IPが%1と重複しています',
    'IP가 %1의 IP와 충돌합니다',
    'Конфликт IP: такой же адрес у %1',
  ],
  'IP conflict. This address is already in use on your network.': [
    'IP 冲突，该地址已在您的网络中被使用。',
    'IPが重複しています。このアドレスはネットワークですでに使用されています。',
    'IP 충돌입니다. 이 주소는 네트워크에서 이미 사용 중입니다.',
    'Конфликт IP. Этот адрес уже используется в вашей сети.',
  ],
  'Edit network port': [
    '编辑网口',
    'ネットワークポートの編集',
    '네트워크 포트 편집',
    'Изменение сетевого порта',
  ],
  'Collocation method:': ['配置方式：', '設定方法:', '구성 방식:', 'Способ настройки:'],
  'You are accessing the robot via this network port IP. Please proceed with caution!': [
    '您正通过此网口的 IP 访问机器人，请谨慎操作！',
    'このポートのIPでロボットに接続しています。慎重に操作してください。',
    '이 네트워크 포트의 IP로 로봇에 접속 중입니다. 주의해서 진행해 주세요!',
    'Вы подключены к роботу через IP этого порта. Будьте осторожны!',
  ],
  'Modifying the network port will disrupt the network connection. Please edit when the robot is idle.':
    [
      '修改网口会中断网络连接，请在机器人空闲时编辑。',
      'ポートを変更すると接続が中断されます。ロボットの待機中に編集してください。',
      '네트워크 포트를 변경하면 연결이 끊어집니다. 로봇이 대기 중일 때 편집해 주세요.',
      'Изменение порта прервет соединение. Делайте это, когда робот простаивает.',
    ],
  'Please ensure that the program and configuration are saved when modifying the network port to avoid data loss.':
    [
      '修改网口前请确保程序和配置已保存，以免数据丢失。',
      'データの消失を防ぐため、プログラムと構成を保存してから変更してください。',
      '데이터 손실을 막기 위해 프로그램과 구성을 저장한 후 변경해 주세요.',
      'Чтобы не потерять данные, сначала сохраните программу и конфигурацию.',
    ],
  'Please give priority to connecting to the network through DHCP.': [
    '请优先通过 DHCP 连接网络。',
    'できるだけDHCPで接続してください。',
    '가능하면 DHCP로 네트워크에 연결해 주세요.',
    'По возможности подключайтесь к сети через DHCP.',
  ],
  'Please remember the IP address you set if using the static address to avoid being unable to connect to the controller.':
    [
      '如使用静态地址，请牢记所设置的 IP 地址，以免无法连接控制器。',
      '固定アドレスを使う場合は、コントローラーに接続できなくならないよう、設定したIPアドレスを控えてください。',
      '고정 주소를 사용하는 경우 컨트롤러에 연결할 수 있도록 설정한 IP 주소를 기억해 주세요.',
      'Если адрес статический, запомните его, иначе вы не сможете подключиться к контроллеру.',
    ],
  'Still continue': ['仍然继续', '続行する', '계속 진행', 'Все равно продолжить'],
  'Abandon modification': ['放弃修改', '変更をやめる', '변경 취소', 'Не изменять'],
  'Network detection': ['网络检测', 'ネットワーク診断', '네트워크 진단', 'Проверка сети'],
  'Detect gateway': ['检测网关', 'ゲートウェイの確認', '게이트웨이 확인', 'Проверка шлюза'],
  'Detect the Internet': [
    '检测互联网',
    'インターネットの確認',
    '인터넷 확인',
    'Проверка интернета',
  ],
  'Detect upgrade server': [
    '检测升级服务器',
    '更新サーバーの確認',
    '업데이트 서버 확인',
    'Проверка сервера обновлений',
  ],
  'No IP, no detection': [
    '无 IP，无法检测',
    'IPがないため診断できません',
    'IP가 없어 진단할 수 없습니다',
    'Нет IP, проверка невозможна',
  ],
  'LAN Network Port': ['LAN 网口', 'LANポート', 'LAN 포트', 'Порты LAN'],
  'Network Port: ': ['网口：', 'ネットワークポート:', '네트워크 포트: ', 'Сетевой порт: '],
  'MAC address:': ['MAC 地址：', 'MACアドレス:', 'MAC 주소:', 'MAC-адрес:'],
} satisfies Record<string, Row>

/**
 * The whole table goes out with all four languages in it; choosing one is left to whoever reads
 * the rows.
 */
export default networkPanels
/**
 * With its import and export this is a module, and an interface declared plainly in it would stay
 * local. `declare global` is what lets it reach the shared `TextFiles`. The block is types only
 * and leaves nothing at run time.
 */
declare global {
  // Interfaces of the same name merge, so this adds one property beside those of other tables,
  // such as `datePanel`. The property needs a name of its own: the same name declared twice with
  // different types does not compile.
  interface TextFiles {
    /**
     * `typeof` takes the type from the table itself, so the keys are written only once. They stay
     * exact because the table uses `satisfies`; annotated as `Record<string, Row>`, it would let
     * any string pass as a key.
     */
    networkPanels: typeof networkPanels
  }
}
