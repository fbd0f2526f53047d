import type { Row } from '@/texts/rows'

const rows = {
  'weldingNameSpace.Welding Machine': ['焊机', '溶接機', '용접기', 'Сварочный аппарат'],
  'weldingNameSpace.Welding Skill': ['焊接工艺', '溶接条件', '용접 공정', 'Режим сварки'],
  'weldingNameSpace.Multi-layer Multi-pass Welding': [
    '多层多道焊',
    '多層多パス溶接',
    '다층 다패스 용접',
    'Многослойная сварка',
    'Multi-Layer & Multi-Pass',
  ],
  'weldingNameSpace.Laser': [
    '线激光',
    'ラインレーザー',
    '라인 레이저',
    'Линейный лазер',
    'Line Laser',
  ],
  'weldingNameSpace.Welding Config': [
    '焊接配置',
    '溶接構成',
    '용접 구성',
    'Конфигурация сварки',
    'Welding Configuration',
  ],
  'weldingNameSpace.Product Datas': [
    '生产数据',
    '生産データ',
    '생산 데이터',
    'Данные производства',
  ],
  'weldingNameSpace.About': ['关于', '情報', '정보', 'О пакете'],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    weldingPlugIn: typeof rows
  }
}
