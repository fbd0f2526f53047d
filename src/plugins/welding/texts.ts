import { EN, type Row } from '@/texts/rows'

// The titles of the pages, which every box loads with its menu. All other rows are in `texts/`.
const rows = {
  'weldingNameSpace.Welding Machine': ['焊机', EN, EN, EN],
  'weldingNameSpace.Welding Skill': ['焊接工艺', EN, EN, EN],
  'weldingNameSpace.Multi-layer Multi-pass Welding': [
    '多层多道焊',
    EN,
    EN,
    EN,
    'Multi-Layer & Multi-Pass',
  ],
  'weldingNameSpace.Laser': ['线激光', EN, EN, EN, 'Line Laser'],
  'weldingNameSpace.Welding Config': ['焊接配置', EN, EN, EN, 'Welding Configuration'],
  'weldingNameSpace.Product Datas': ['生产数据', EN, EN, EN],
  'weldingNameSpace.About': ['关于', EN, EN, EN],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    weldingPlugIn: typeof rows
  }
}
