/*
 * Holds the translations for the picking form, the calibration of the bin and the trial turn of
 * the cutter. Each key is the source text that the callers pass to `t`, and its row lists Chinese,
 * Japanese, Korean and Russian in that order. The exported table also gives the global `TextFiles`
 * its type, so keys and types can't drift apart.
 */
import type { Row } from '@/texts/rows'

/**
 * Where the Chinese entry is itself a pair, it has the simplified wording first and the
 * traditional one second. For `Pruning IO` the two differ only by a space. `%1` is a place for a
 * value and has to stay in each translation: with the label P3, `calibrate.ts` reports "P3 Point
 * Input Succeeded".
 */
const rows = {
  'agv_ts_np.Calibrate the four corners of the collection bin to establish a coordinate system, define the row-column matrix layout for packing, and configure the complete fruit processing logic.':
    [
      '标定收集筐的四个角以建立坐标系，定义装筐的行列矩阵布局，并配置完整的果实处理逻辑。',
      '収集コンテナの四隅をキャリブレーションして座標系を作り、箱詰めの行と列を決め、果実の処理全体を設定します。',
      '수집 바구니의 네 코너를 캘리브레이션하여 좌표계를 만들고, 담을 행과 열을 정한 뒤 과실 처리 과정 전체를 설정합니다.',
      'Откалибруйте четыре угла ящика, чтобы создать систему координат, задайте строки и столбцы укладки и настройте обработку плодов.',
    ],
  'agv_ts_np.Row (Corner 1 to Corner 4)': [
    ['行 (从角1至角4)', '行（從角1至角4）'],
    '行（角1から角4）',
    '행(코너 1에서 4까지)',
    'Строки (угол 1 → угол 4)',
  ],
  'agv_ts_np.Column (Corner 1 to Corner 4)': [
    ['列 (从角1至角4)', '列（從角1至角4）'],
    '列（角1から角4）',
    '열(코너 1에서 4까지)',
    'Столбцы (угол 1 → угол 4)',
  ],
  'agv_ts_np.Vertex Calibration': [
    '顶点标定',
    '頂点キャリブレーション',
    '꼭짓점 캘리브레이션',
    'Калибровка вершин',
  ],
  'agv_ts_np.Calibrate': ['标定', 'キャリブレーション', '캘리브레이션', 'Калибровать'],
  'agv_ts_np.Calibrated': ['已标定', '設定済み', '완료', 'Задана'],
  'agv_ts_np.Uncalibrated': ['未标定', '未設定', '미완료', 'Не задана'],
  'agv_ts_np.%1 Point Input Succeeded': [
    '%1 点录入成功',
    '%1ポイントの入力に成功しました',
    '%1 포인트 입력 성공',
    'Ввод точки %1 выполнен успешно',
  ],
  'agv_ts_np.Recognition Status: %1': [
    '识别状态：%1',
    '認識ステータス：%1',
    '인식 상태: %1',
    'Статус распознавания: %1',
  ],
  'agv_ts_np.Pruning IO': [['修剪 IO', '修剪IO'], '剪定IO', '절단 IO', 'IO обрезки'],
  'agv_ts_np.Bin Change IO': [
    ['换筐 IO', '換筐IO'],
    'コンテナ交換IO',
    '바구니 교체 IO',
    'IO смены ящика',
  ],
  'agv_ts_np.Cutting Pose': ['剪切位姿', '切断位置姿勢', '절단 포즈', 'Поза резки'],
  'agv_ts_np.Hold to rotate the arm to the set angle to check the cutter opening direction.': [
    '按住可使机械臂转到设定角度，以检查剪刀的开口方向。',
    '押している間、アームが設定した角度まで回転します。カッターの開く向きを確認できます。',
    '누르고 있으면 로봇암이 설정한 각도로 회전하여 커터가 열리는 방향을 확인할 수 있습니다.',
    'Удерживайте, чтобы повернуть манипулятор на заданный угол и проверить, куда раскрывается резак.',
  ],
  'Cannot get current joint positions': [
    '无法获取当前关节位置',
    '現在の関節位置を取得できません',
    '현재 조인트 위치를 가져올 수 없습니다',
    'Не удалось получить текущие положения суставов',
  ],
} satisfies Record<string, Row>

export default rows
/**
 * Consumers see the rows under `pickingNode`; renaming that entry changes the global type for
 * them.
 */
declare global {
  interface TextFiles {
    pickingNode: typeof rows
  }
}
