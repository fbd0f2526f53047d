import type { Row } from '@/texts/rows'

const rows = {
  Services: ['服务', 'サービス', '서비스', 'Службы'],
  Signals: ['信号', '信号', '신호', 'Сигналы'],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    etherNetIp: typeof rows
  }
}
