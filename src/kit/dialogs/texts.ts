/*
 * Holds the texts of the dialogs under their English wording, each with its Chinese, Japanese,
 * Korean and Russian translation in that order. The dialogs' code passes the same English wording
 * to `t`, so a change to a key has to be made there too.
 */
import type { Row } from '@/texts/rows'

/**
 * `<%1>` has to stay in each translation: `tellRecordingEnd` hands over the folder for it.
 */
const dialogs = {
  'Recording Time Limit Reached': [
    '已达到录制时长上限',
    '記録時間の上限に達しました',
    '기록 시간 한도에 도달했습니다',
    'Достигнут предел времени записи',
  ],
  'Recording data will be saved to <%1>.': [
    '录制数据将保存到 <%1>。',
    '記録データは <%1> に保存されます。',
    '기록 데이터는 <%1>에 저장됩니다.',
    'Данные записи будут сохранены в <%1>.',
  ],

  // Progress of a long load or save
  'File Load': ['文件加载', 'ファイルの読み込み', '파일 불러오기', 'Загрузка файла'],
  'File load failed': [
    '文件加载失败',
    'ファイルを読み込めませんでした',
    '파일을 불러오지 못했습니다',
    'Не удалось загрузить файл',
  ],
  'File save': ['文件保存', 'ファイルの保存', '파일 저장', 'Сохранение файла'],
  'File save failed': [
    '文件保存失败',
    'ファイルを保存できませんでした',
    '파일을 저장하지 못했습니다',
    'Не удалось сохранить файл',
  ],
  'No answer has come. It may have been done all the same.': [
    '没有收到响应，操作可能已经完成。',
    '応答がありませんでした。処理は完了している可能性があります。',
    '응답이 오지 않았습니다. 작업이 이미 완료되었을 수 있습니다.',
    'Ответ не получен. Возможно, операция все же выполнена.',
  ],
  Loading: ['正在加载', '読み込み中', '불러오는 중', 'Загрузка'],
  'Network connection lost. Please reload the file.': [
    '网络连接已断开，请重新加载文件。',
    'ネットワーク接続が切れました。ファイルをもう一度読み込んでください。',
    '네트워크 연결이 끊겼습니다. 파일을 다시 불러와 주세요.',
    'Связь потеряна. Загрузите файл еще раз.',
  ],
} satisfies Record<string, Row>

/**
 * `satisfies` checks the rows but keeps the exact keys, which the global `TextFiles` then takes
 * over as a type.
 */
export default dialogs
declare global {
  interface TextFiles {
    dialogs: typeof dialogs
  }
}
