/*
 * Holds the visual inspection form's instruction and its waypoint caption in Chinese, Japanese,
 * Korean and Russian, in that order. The long instruction is itself the key, so rewording the
 * English means changing the key as well.
 */
import type { Row } from '@/texts/rows'

const rows = {
  'agv_ts_np.Adjust the angle and position of the camera at the robot arm end-effector to ensure its field of view accurately covers the target picking area.':
    [
      '调整机械臂末端相机的角度和位置，确保其视野准确覆盖目标采摘区域。',
      'ロボットアーム先端のカメラの角度と位置を調整し、視野が収穫する範囲を正しく捉えるようにしてください。',
      '로봇암 끝에 있는 카메라의 각도와 위치를 조정하여 시야가 수확할 영역을 정확히 담도록 해 주세요.',
      'Настройте угол и положение камеры на конце манипулятора так, чтобы ее поле зрения точно охватывало зону сбора.',
    ],
  'agv_ts_np.Set Inspection Waypoints': [
    '设置巡检路点',
    '点検ウェイポイントを設定',
    '점검 웨이포인트 설정',
    'Задать точку осмотра',
  ],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    inspectionNode: typeof rows
  }
}
