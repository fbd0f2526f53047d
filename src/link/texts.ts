import type { Row } from '../texts/rows'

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
} satisfies Record<string, Row>

export default link
declare global {
  interface TextFiles {
    link: typeof link
  }
}
