/*
 * Holds the track page's texts in Chinese, Japanese, Korean and Russian, in that order, keyed by
 * the English words. `satisfies` checks the rows but keeps the exact keys, which the global
 * `TextFiles` entry then passes on to the type checker.
 */
import type { Row } from '@/texts/rows'

/**
 * A key has to change together with its uses: 'Data planning timeout.' is also passed to `t` in
 * playback.ts and expected by the playback test.
 */
const rows = {
  Track: ['轨迹', '軌跡', '궤적', 'Траектория'],
  'Create new track': ['新建轨迹', '軌跡を新規作成', '새 궤적 만들기', 'Создать траекторию'],
  'Existing Track': ['已有轨迹', '既存の軌跡', '기존 궤적', 'Имеющиеся траектории'],
  'file corruption': ['文件损坏', 'ファイル破損', '파일 손상', 'Файл поврежден'],
  'Naming trajectory': ['轨迹命名', '軌跡の名前', '궤적 이름 지정', 'Название траектории'],
  'Track name': ['轨迹名称', '軌跡名', '궤적 이름', 'Имя траектории'],
  'This operation cannot be performed while track is running': [
    '轨迹运行中，无法执行此操作',
    '軌跡の再生中はこの操作を実行できません',
    '궤적 실행 중에는 이 작업을 수행할 수 없습니다',
    'Эта операция недоступна во время воспроизведения траектории',
  ],
  'Delete selected this track?': [
    '是否删除所选轨迹？',
    '選択した軌跡を削除しますか？',
    '선택한 궤적을 삭제하시겠습니까?',
    'Удалить выбранную траекторию?',
  ],
  Ok: ['确定', 'OK', '확인', 'ОК'],
  'Loading record file': [
    '正在加载轨迹文件',
    '軌跡ファイルを読み込み中',
    '궤적 파일을 불러오는 중',
    'Загрузка файла траектории',
  ],
  'Data planning timeout.': [
    '数据规划超时。',
    'データの計画がタイムアウトしました。',
    '데이터 계획 시간이 초과되었습니다.',
    'Время планирования данных истекло.',
  ],
  'The track could not be played.': [
    '无法播放轨迹。',
    '軌跡を再生できませんでした。',
    '궤적을 재생할 수 없습니다.',
    'Не удалось воспроизвести траекторию.',
  ],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    tracks: typeof rows
  }
}
