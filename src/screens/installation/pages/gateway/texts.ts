/*
 * Gives the gateway page its translations, keyed by the English text, and adds their type to the
 * global `TextFiles`.
 */
import type { Row } from '@/texts/rows'

/**
 * Each row lists Chinese, Japanese, Korean and Russian, in that order. The two rows on the main
 * station have the same translations as 'Master Connected' and 'Master Disconnected' of the
 * EtherNet/IP page, so a new wording belongs in both tables. 'Apply Changes' and 'Discard Changes'
 * are also the titles of the questions in `useGateway`, which look them up by these exact keys.
 */
const rows = {
  'Industrial Communication Module': [
    '工业通信模块',
    '産業用通信モジュール',
    '산업용 통신 모듈',
    'Промышленный модуль связи',
  ],
  'Connect the dedicated industrial communication module to enable Profinet, EtherNet/IP, and EtherCAT.':
    [
      '连接专用工业通信模块，以启用 Profinet、EtherNet/IP 和 EtherCAT。',
      '専用の産業用通信モジュールを接続すると、Profinet、EtherNet/IP、EtherCATが使えます。',
      '전용 산업용 통신 모듈을 연결하면 Profinet, EtherNet/IP, EtherCAT을 사용할 수 있습니다.',
      'Подключите промышленный модуль связи, чтобы использовать Profinet, EtherNet/IP и EtherCAT.',
    ],
  'Connection Settings': ['连接设置', '接続設定', '연결 설정', 'Настройки подключения'],
  'Main Station Connected': [
    '主站已连接',
    'マスター接続済み',
    '마스터 연결됨',
    'Ведущее устройство подключено',
  ],
  'Main Station Not Connected': [
    '主站未连接',
    'マスター未接続',
    '마스터 연결 안 됨',
    'Ведущее устройство не подключено',
  ],
  'Service Disabled': ['服务未启用', 'サービス無効', '서비스 비활성화됨', 'Служба отключена'],
  'Connection Method:': ['连接方式：', '接続方式:', '연결 방식:', 'Способ подключения:'],
  'Module Settings': ['模块设置', 'モジュール設定', '모듈 설정', 'Настройки модуля'],
  'Protocol Type:': ['协议类型：', 'プロトコルタイプ:', '프로토콜 유형:', 'Тип протокола:'],
  'Link Mode only:': [
    '仅联动模式：',
    '連動モードのみ:',
    '연동 모드 전용:',
    'Только в связанном режиме:',
  ],
  'Network Settings:': ['网络设置：', 'ネットワーク設定:', '네트워크 설정:', 'Настройки сети:'],
  'Apply Changes': ['应用更改', '変更を適用', '변경 사항 적용', 'Применить изменения'],
  'Discard Changes': ['放弃更改', '変更を破棄', '변경 사항 버리기', 'Отменить изменения'],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    gateway: typeof rows
  }
}
