/*
 * Holds the translations for serial numbers, versions and kinematics, with rows in the order
 * Chinese, Japanese, Korean, Russian and sometimes English. Keys must be matched to the character:
 * "Robot：" has a full-width colon, and its fifth entry gives the English text with a plain one.
 */
import type { Row } from '@/texts/rows'

const info = {
  'Enter Serial Number': [
    '输入序列号',
    'シリアル番号を入力',
    '시리얼 넘버 입력',
    'Введите серийный номер',
  ],
  'Robot：': ['机器人：', 'ロボット:', '로봇:', 'Робот:', 'Robot:'],
  'Control Box:': ['控制柜：', 'コントロールボックス:', '컨트롤 박스:', 'Шкаф управления:'],

  // Versions
  'Firmware Version': ['固件版本', 'ファームウェアバージョン', '펌웨어 버전', 'Версия прошивки'],
  'Firmware Package Version': [
    '固件包版本',
    'ファームウェアパッケージのバージョン',
    '펌웨어 패키지 버전',
    'Версия пакета прошивки',
  ],
  'firmware.Greater Than': ['高于', '次より新しい：', '다음보다 최신:', 'Новее'],
  'firmware.Less Than': ['低于', '次より古い：', '다음보다 이전:', 'Старее'],
  'Controller Details': ['控制器详情', 'コントローラーの詳細', '컨트롤러 상세', 'О контроллере'],
  'Master board firmware': [
    '主板固件',
    'マスターボードのファームウェア',
    '마스터 보드 펌웨어',
    'Прошивка ведущей платы',
  ],
  'Slave board firmware': [
    '从板固件',
    'スレーブボードのファームウェア',
    '슬레이브 보드 펌웨어',
    'Прошивка ведомой платы',
  ],
  Hardware: ['硬件', 'ハードウェア', '하드웨어', 'Версия платы'],

  // Kinematics
  'DH parameter': ['DH 参数', 'DHパラメーター', 'DH 파라미터', 'Параметры DH'],
  Theory: ['理论', '理論値', '이론값', 'Расчет'],
  Real: ['实际', '実測値', '실제값', 'Факт'],
  Errors: ['误差', '誤差', '오차', 'Отклонение'],

  'Find Robot': ['寻找机器人', 'ロボットを探す', '로봇 찾기', 'Найти робота'],
} satisfies Record<string, Row>

export default info
/**
 * Adds the table's own type to the global TextFiles, so its keys are known there without being
 * listed again.
 */
declare global {
  interface TextFiles {
    info: typeof info
  }
}
