/*
 * Holds the messages of the track recorder, in the order Chinese, Japanese, Korean, Russian. The
 * keys have to match the strings given to `t` in `use-track` to the letter, and `%1` takes the
 * error code there.
 */
import type { Row } from '@/texts/rows'

const track = {
  'Record file creation failed (code: %1)': [
    '轨迹文件创建失败（代码：%1）',
    '軌跡ファイルを作成できませんでした（コード：%1）',
    '궤적 파일을 만들지 못했습니다(코드: %1)',
    'Не удалось создать файл траектории (код: %1)',
  ],
  'The connection to the robot was lost. Record the track again.': [
    '与机器人的连接已断开，请重新录制轨迹。',
    'ロボットとの接続が切れました。軌跡を記録し直してください。',
    '로봇과의 연결이 끊어졌습니다. 궤적을 다시 기록해 주세요.',
    'Связь с роботом потеряна. Запишите траекторию заново.',
  ],
  'Track recording time must be greater than 2s.': [
    '轨迹录制时间必须大于 2s。',
    '軌跡の記録時間は2秒を超える必要があります。',
    '궤적 기록 시간은 2초보다 길어야 합니다.',
    'Запись траектории должна длиться больше 2 с.',
  ],
} satisfies Record<string, Row>

export default track
declare global {
  interface TextFiles {
    track: typeof track
  }
}
