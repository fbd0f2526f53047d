/*
 * Holds the translations for the home page in the order Chinese, Japanese, Korean, Russian, and
 * adds their type to the global texts.
 */
import type { Row } from '@/texts/rows'

/**
 * The message about the joint count has a Chinese key, which can't serve as the English text, so
 * its row carries the English as a fifth entry.
 */
const rows = {
  Origin: ['原点', 'ホーム', '홈', 'Исходное положение'],
  'Current home joint position': [
    '当前原点关节位置',
    '現在のホーム関節位置',
    '현재 홈 조인트 위치',
    'Текущее исходное положение суставов',
  ],
  'configure.Reset': ['恢复默认', 'リセット', '기본값 복원', 'Сброс'],
  'Move to the following location': [
    '移动到以下位置',
    '次の位置へ移動',
    '다음 위치로 이동',
    'Переместить в положение',
  ],
  'Zero point': ['零点', 'ゼロ点', '영점', 'Нулевая точка'],
  Package: ['打包位置', '梱包姿勢', '포장 자세', 'Для упаковки'],
  'Set default home success': [
    '已恢复默认原点',
    'デフォルトのホームを設定しました',
    '홈 위치를 기본값으로 복원했습니다',
    'Исходное положение по умолчанию восстановлено',
  ],
  '当前配置文件中的关节数量与实际不符，仅提供查看功能': [
    '当前配置文件中的关节数量与实际不符，仅提供查看功能',
    '現在の構成ファイルの関節数が実機と一致しないため、表示のみ可能です',
    '현재 구성 파일의 조인트 수가 실제와 달라 보기만 가능합니다',
    'Число суставов в файле конфигурации не совпадает с фактическим, доступен только просмотр',
    "The number of joints in this installation differs from the robot's. It can only be viewed.",
  ],
} satisfies Record<string, Row>

export default rows
/**
 * Adds types only; the rows themselves reach their users through the export.
 */
declare global {
  interface TextFiles {
    homePosition: typeof rows
  }
}
