/*
 * Gives the captions of the readings in Chinese, Japanese, Korean and Russian, in that order,
 * under the English keys that monitor.ts and others pass to `t`.
 */
import type { Row } from '@/texts/rows'

const readings = {
  'Torque Sensor': ['力矩传感器', 'トルクセンサー', '토크 센서', 'Моменты'],

  'Controller Temp': ['控制器温度', 'コントローラー温度', '컨트롤러 온도', 'Темп. контроллера'],
  'Controller Humidity': [
    '控制器湿度',
    'コントローラー湿度',
    '컨트롤러 습도',
    'Влажность контроллера',
  ],
  'Main Voltage': ['主电压', '主電圧', '주 전압', 'Главное напряжение'],
  'Power off': ['断电', '電源オフ', '전원 꺼짐', 'Без питания'],
} satisfies Record<string, Row>

export default readings
declare global {
  interface TextFiles {
    readings: typeof readings
  }
}
