/*
 * Names the vision plug-in's pages, nodes and actions in Chinese, Japanese, Korean and Russian, in
 * that order, keyed by the English phrase.
 */
import type { Row } from '@/texts/rows'

const rows = {
  'MechMind Visual': ['MechMind 视觉', 'MechMindビジョン', 'MechMind 비전', 'Зрение MechMind'],
  'vision.Visual Localization': [
    '视觉定位',
    'ビジョン位置決め',
    '비전 위치 인식',
    'Визуальная локализация',
  ],
  'Vision: Select vision task': [
    '视觉：选择视觉任务',
    'ビジョン：タスクを選択',
    '비전: 작업 선택',
    'Зрение: выберите задачу',
  ],
  'vision.Location': ['视觉定位', '位置決め', '위치 인식', 'Локализация'],
  'vision.Visual Pick': ['视觉抓取', 'ビジョンピック', '비전 피킹', 'Захват по зрению'],
  'Finds a marker with the camera, and picks in its coordinate system.': [
    '用相机识别特征码，并在其坐标系中抓取。',
    'カメラでマーカーを検出し、その座標系でピックします。',
    '카메라로 마커를 찾고 그 좌표계에서 피킹합니다.',
    'Находит метку камерой и выполняет захват в ее системе координат.',
  ],
  'vision.Photo detection': ['拍照检测', '撮影検出', '촬영 및 감지', 'Фотодетекция'],
} satisfies Record<string, Row>

export default rows
/**
 * Adds the keys to the shared TextFiles type, next to those of the localization page; the property
 * name must differ from the others there.
 */
declare global {
  interface TextFiles {
    visionPlugIn: typeof rows
  }
}
