/*
 * Holds the texts of the run log in Chinese, Japanese, Korean and Russian, in that order. The
 * `backtraceInfo.` keys are put together at run time from the run status in `use-run-log`, so a
 * search for a whole key won't find its use there.
 */
import type { Row } from '@/texts/rows'

const runLog = {
  'Program Action': ['程序动作', 'プログラムの動作', '프로그램 동작', 'Действие программы'],
  'backtraceInfo.Idle': ['空闲', '待機中', '대기', 'Простой'],
  'backtraceInfo.Running': ['运行中', '動作中', '실행 중', 'Выполняется'],
  'backtraceInfo.Retracting': ['回退', '後退中', '되돌리기', 'Отвод'],
  'backtraceInfo.Pausing': ['暂停中', '一時停止中', '일시 정지', 'Приостановка'],
  'backtraceInfo.Paused': ['已暂停', '停止状態', '일시 정지됨', 'Приостановлена'],
  'backtraceInfo.Stepping': ['步进中', 'ステップ実行中', '단계 실행 중', 'Шаг'],
  'backtraceInfo.Stopping': ['停止中', '停止中', '중지중', 'Остановка'],
  'backtraceInfo.Stopped': ['已停止', '停止済み', '중지됨', 'Остановленный'],
  'backtraceInfo.Aborting': ['中止', '中断中', '중단', 'Прерывание'],
} satisfies Record<string, Row>

export default runLog
declare global {
  interface TextFiles {
    runLog: typeof runLog
  }
}
