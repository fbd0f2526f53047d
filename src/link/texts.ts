/*
 * Holds the translations for the messages of the link to the control box: its replies, restarts,
 * network quality, downloads and USB drives. The English text is itself the key, and its row gives
 * Chinese, Japanese, Korean and Russian, in that order. The table is exported as a value, and its
 * type is also entered in the global `TextFiles`, so the keys are known to the type checker as
 * well.
 */
import type { Row } from '@/texts/rows'

/**
 * A key has to match the wording at the place of use to the letter, with its punctuation:
 * rewording the English means changing both. Within a row only the position tells the language, so
 * a new row must keep the order. `%1` marks where a value goes and belongs in each translation of
 * its row, though not at the same place in the sentence. `satisfies` checks the rows but keeps the
 * exact keys in the type; an annotation as `Record<string, Row>` would widen them to any string.
 */
const link = {
  // Replies of the control box
  'Unexpected error in robot data access, please try again later': [
    '机器人数据访问异常，请稍后重试',
    'ロボットデータへのアクセスで予期しないエラーが発生しました、後でもう一度お試しください',
    '로봇 데이터 접근 중 예기치 않은 오류가 발생했습니다. 나중에 다시 시도하세요',
    'Непредвиденная ошибка доступа к данным робота, повторите попытку позже',
  ],
  'Name Already Used': ['名称已被使用', '名称は使用済み', '이미 사용 중인 이름', 'Имя уже занято'],
  'Current name is already in use, please choose another one': [
    '当前名称已被使用，请选择其他名称',
    'この名称はすでに使用されています、別の名称を選択してください',
    '현재 이름은 이미 사용 중입니다. 다른 이름을 선택하세요',
    'Это имя уже используется, выберите другое',
  ],
  'Network error': ['网络错误', 'ネットワークエラー', '네트워크 오류', 'Ошибка сети'],
  'Request timed out': [
    '请求超时',
    'リクエストがタイムアウトしました',
    '요청 시간이 초과되었습니다',
    'Время ожидания ответа истекло',
  ],
  'Request failed with status code %1': [
    '请求失败，状态码：%1',
    'リクエストに失敗しました（ステータスコード：%1）',
    '요청 실패, 상태 코드: %1',
    'Запрос не выполнен, код состояния: %1',
  ],

  // The arm is moved by hand
  'Wrong robot mode: %1': [
    '机器人模式错误：%1',
    'ロボットのモードが正しくありません: %1',
    '로봇 모드가 올바르지 않습니다: %1',
    'Неподходящий режим робота: %1',
  ],

  // The control box restarts or shuts down
  'Shutdown failed': [
    '关机失败',
    'シャットダウンに失敗しました',
    '종료 실패',
    'Не удалось выключить',
  ],
  'Restart failed': ['重启失败', '再起動に失敗しました', '재시작 실패', 'Не удалось перезапустить'],
  'You can continue waiting or return to connect to another robot': [
    '您可以继续等待，或返回连接其他机器人',
    'このまま待機するか、戻って別のロボットに接続できます',
    '계속 기다리거나 돌아가서 다른 로봇에 연결할 수 있습니다',
    'Можно подождать или вернуться и подключиться к другому роботу',
  ],

  // The quality of the network
  'High Network Latency': [
    '网络延迟高',
    'ネットワーク遅延が大きい',
    '네트워크 지연 높음',
    'Большая задержка сети',
  ],
  'Low WiFi Signal Strength': [
    'WiFi信号弱',
    'WiFi信号が弱い',
    'WiFi 신호 약함',
    'Слабый сигнал WiFi',
  ],
  'Poor WiFi Channel': [
    'WiFi信道质量差',
    'WiFiチャンネル品質が悪い',
    'WiFi 채널 품질 나쁨',
    'Плохой канал WiFi',
  ],
  'Low Negotiated Rate': [
    '协商速率低',
    'ネゴシエーション速度が低い',
    '협상 속도 낮음',
    'Низкая согласованная скорость',
  ],
  Excellent: ['优秀', '非常に良い', '매우 좋음', 'Отлично'],
  Good: ['良好', '良い', '좋음', 'Хорошо'],
  Fair: ['一般', '普通', '보통', 'Средне'],
  Marginal: ['较差', 'やや悪い', '약간 나쁨', 'Слабо'],
  Poor: ['差', '悪い', '나쁨', 'Плохо'],

  // Files for this device; their name stands before the text
  'Start downloading': ['开始下载', 'ダウンロード開始', '다운로드 시작', 'Загрузка началась'],
  'Download successfully!': [
    '下载成功！',
    'ダウンロード成功',
    '다운로드 성공!',
    'Загрузка завершена',
  ],
  'Download aborted!': ['下载中止！', 'ダウンロード中断', '다운로드 중단됨!', 'Загрузка прервана'],
  'Failed to download the file.': [
    '文件下载失败。',
    'ファイルのダウンロードに失敗しました。',
    '파일을 다운로드하지 못했습니다.',
    'Не удалось загрузить файл.',
  ],
  'Failed to privilege grant.': [
    '授权失败。',
    '権限の付与に失敗しました。',
    '권한 부여에 실패했습니다.',
    'Не удалось получить разрешение.',
  ],
  'Invalid serial number': [
    '无效的序列号',
    'シリアル番号が無効です',
    '시리얼 넘버가 유효하지 않습니다',
    'Недействительный серийный номер',
  ],

  // USB drives in the control box
  'Successfully mounted USB drive': [
    'U 盘挂载成功',
    'USBドライブを使用できます',
    'USB 드라이브를 마운트했습니다',
    'USB-накопитель подключён',
  ],
  'USB drive mount failed': [
    'U 盘挂载失败',
    'USBドライブを使用できませんでした',
    'USB 드라이브를 마운트하지 못했습니다',
    'Не удалось подключить USB-накопитель',
  ],
  'USB drive uninstalled successfully': [
    'U 盘已卸载',
    'USBドライブを取り外せます',
    'USB 드라이브를 꺼냈습니다',
    'USB-накопитель можно извлечь',
  ],
  'USB drive uninstalled failed': [
    'U 盘卸载失败',
    'USBドライブを取り外せませんでした',
    'USB 드라이브를 꺼내지 못했습니다',
    'Не удалось извлечь USB-накопитель',
  ],
} satisfies Record<string, Row>

export default link
/**
 * The import and export make this a module, so the interface has to be reached through `declare
 * global`. Interfaces of one name merge, which lets other modules add their own tables beside this
 * one.
 */
declare global {
  interface TextFiles {
    /**
     * Taken from the table itself, so a row that is added or removed above changes the type
     * without an edit here.
     */
    link: typeof link
  }
}
