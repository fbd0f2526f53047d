/*
 * Gives the EtherNet/IP page its translations, keyed by the English text, and adds the type of the
 * table to the global `TextFiles`.
 */
import type { Row } from '@/texts/rows'

/**
 * The order in a row is Chinese, Japanese, Korean, Russian. Colons belong to the keys, so 'IP
 * Address:' is another key than 'IP Address'. `satisfies` checks the rows but keeps the exact keys
 * in the type, which an annotation would widen to `string`.
 */
const rows = {
  Services: ['服务', 'サービス', '서비스', 'Службы'],
  Signals: ['信号', '信号', '신호', 'Сигналы'],
  'EtherNet/IP service:': [
    'EtherNet/IP 服务：',
    'EtherNet/IPサービス:',
    'EtherNet/IP 서비스:',
    'Служба EtherNet/IP:',
  ],
  'Service Stopped': ['服务已停止', 'サービス停止中', '서비스 중지됨', 'Служба остановлена'],
  'Master Connected': [
    '主站已连接',
    'マスター接続済み',
    '마스터 연결됨',
    'Ведущее устройство подключено',
  ],
  'Master Disconnected': [
    '主站未连接',
    'マスター未接続',
    '마스터 연결 안 됨',
    'Ведущее устройство не подключено',
  ],
  'Ethernet Port:': ['网口：', 'イーサネットポート:', '이더넷 포트:', 'Порт Ethernet:'],
  'IP Address:': ['IP 地址：', 'IPアドレス:', 'IP 주소:', 'IP-адрес:'],
  'Slave Version:': ['从站版本：', 'スレーブバージョン:', '슬레이브 버전:', 'Версия ведомого:'],
  'Failed to start EtherNet/IP. Please power off and restart the robot. If the issue persists, contact FAE engineer.':
    [
      'EtherNet/IP 启动失败，请断电并重启机器人。如问题仍然存在，请联系 FAE 工程师。',
      'EtherNet/IPを起動できませんでした。ロボットの電源を切って再起動してください。解決しない場合はFAEエンジニアにお問い合わせください。',
      'EtherNet/IP를 시작하지 못했습니다. 로봇의 전원을 끄고 다시 시작해 주세요. 문제가 계속되면 FAE 엔지니어에게 문의해 주세요.',
      'Не удалось запустить EtherNet/IP. Выключите и перезапустите робота. Если ошибка повторится, обратитесь к сервисному инженеру.',
    ],
  'Signal List': ['信号列表', '信号リスト', '신호 목록', 'Список сигналов'],
  'Signal Type': ['信号类型', '信号タイプ', '신호 유형', 'Тип сигнала'],
  'Address Offset.Bit Offset': [
    '地址偏移.位偏移',
    'アドレスオフセット.ビットオフセット',
    '주소 오프셋.비트 오프셋',
    'Смещение: байт.бит',
  ],
  Format: ['格式', '形式', '형식', 'Формат'],
} satisfies Record<string, Row>

export default rows
declare global {
  // Declarations of this interface merge across modules, so the property name has to differ from
  // that of other tables.
  interface TextFiles {
    etherNetIp: typeof rows
  }
}
