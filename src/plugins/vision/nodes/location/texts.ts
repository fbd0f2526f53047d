/*
 * Holds the translations of the visual localisation node's texts and adds their keys to the global
 * `TextFiles` type. A key is "vision." and the English wording; its row gives Chinese, Japanese,
 * Korean and Russian, in that order. Code asks for a text by its whole key, as the recording of a
 * marker does with 'vision.Feature code detected', so a changed wording must be changed in both
 * places.
 */
import type { Row } from '@/texts/rows'

const rows = {
  'vision.Through the visual feature detection algorithm, the feature code is located by the photo mark; When the program is executed, the visual positioning node is used to take photos again for detection, calculate the position of the feature code, and generate the feature code coordinate system with the feature code center as the origin to assist in the teaching positioning of other objects in the environment':
    [
      '通过视觉特征检测算法，拍照标记定位特征码；程序执行时，视觉定位节点再次拍照检测，计算特征码的位置，并以特征码中心为原点生成特征码坐标系，辅助环境中其他物体的示教定位',
      '画像特徴検出アルゴリズムでマーカーを撮影し、その位置を記録します。プログラムの実行時には再度撮影してマーカーの位置を計算し、その中心を原点とする座標系を生成して、周囲の物体のティーチングと位置決めに役立てます',
      '비전 특징 감지 알고리즘으로 특징 코드를 촬영해 위치를 기록합니다. 프로그램 실행 시 다시 촬영하여 특징 코드의 위치를 계산하고, 그 중심을 원점으로 하는 좌표계를 만들어 주변 물체의 티칭과 위치 결정을 돕습니다',
      'Алгоритм распознавания находит метку на снимке. При выполнении программы узел делает новый снимок, вычисляет положение метки и создает систему координат с началом в ее центре, в которой обучаются положения других объектов',
    ],
  'vision.Create a feature code coordinate system': [
    '创建特征码坐标系',
    'マーカー座標系の作成',
    '특징 코드 좌표계 생성',
    'Создание системы координат метки',
  ],
  'vision.Feature code coordinate system': [
    '特征码坐标系',
    'マーカー座標系',
    '특징 코드 좌표계',
    'Система координат метки',
  ],
  'vision.Record feature code': [
    '记录特征码',
    'マーカーを記録',
    '특징 코드 기록',
    'Записать метку',
  ],
  'vision.Identification parameter': [
    '识别参数',
    '認識パラメーター',
    '인식 파라미터',
    'Параметры распознавания',
  ],
  'vision.Maximum attempts': ['最大尝试次数', '最大試行回数', '최대 시도 횟수', 'Максимум попыток'],
  'vision.Time': ['次', '回数', '회', 'раз'],
  'vision.The maximum recognition offset allowed': [
    '允许的最大识别偏移',
    '許容する最大認識オフセット',
    '허용되는 최대 인식 오프셋',
    'Макс. допустимое смещение',
  ],
  'vision.Feature code detected': [
    '检测到特征码',
    'マーカーを検出しました',
    '특징 코드가 감지되었습니다',
    'Метка обнаружена',
  ],
  'vision.No feature code detected': [
    '未检测到特征码',
    'マーカーが検出されません',
    '특징 코드가 감지되지 않았습니다',
    'Метка не обнаружена',
  ],
} satisfies Record<string, Row>

/**
 * `satisfies` checks each row but keeps the exact keys in the type, which an annotation as
 * `Record<string, Row>` would widen to any string.
 */
export default rows
/**
 * This merges with the `TextFiles` declared elsewhere, so the property name must not be taken
 * there with another type.
 */
declare global {
  interface TextFiles {
    locationNode: typeof rows
  }
}
