/*
 * Holds the translations for the screens about wired and wireless teaching. The English text is
 * the key, the very string that teaching-method.ts passes to t, and its row gives the other
 * languages. The declaration at the end adds the table's type to the global TextFiles.
 */
import type { Row } from '@/texts/rows'

/**
 * Each row runs Chinese, Japanese, Korean, Russian, and that order must be kept, as nothing in a
 * row names its language. A key must match its t call to the character, down to the "1. " that
 * opens the pendant warning. With satisfies the rows are checked against Row while the literal
 * keys stay in the type.
 */
const blocked = {
  'Wireless teaching mode is disabled': [
    '无线示教模式已禁用',
    '無線ティーチングモードは無効です',
    '무선 티칭 모드가 비활성화되어 있습니다',
    'Режим беспроводного обучения отключен',
  ],
  'Please use wired teach pendant': [
    '请使用有线示教器',
    '有線ティーチペンダントを使用してください',
    '유선 티치펜던트를 사용해 주세요',
    'Используйте проводной пульт обучения',
  ],
  'Change teaching method': [
    '更改示教方式',
    'ティーチング方式を変更',
    '티칭 방식 변경',
    'Сменить способ обучения',
  ],
  'Please enter the admin password': [
    '请输入管理员密码',
    '管理者パスワードを入力してください',
    '관리자 비밀번호를 입력해 주세요',
    'Введите пароль администратора',
  ],
  'Select Teaching Method': [
    '选择示教方式',
    'ティーチング方式の選択',
    '티칭 방식 선택',
    'Выберите способ обучения',
  ],
  'Wired Teaching': ['有线示教', '有線ティーチング', '유선 티칭', 'Проводное обучение'],
  'Requires a wired teaching pendant': [
    '需配合有线示教器使用',
    '有線ティーチペンダントが必要です',
    '유선 티치펜던트가 필요합니다',
    'Нужен проводной пульт обучения',
  ],
  'Wireless Teaching': ['无线示教', '無線ティーチング', '무선 티칭', 'Беспроводное обучение'],
  'Requires a Pad with VuroStudio': [
    '需配合装有 VuroStudio 的平板使用',
    'VuroStudioを搭載したタブレットが必要です',
    'VuroStudio가 설치된 태블릿이 필요합니다',
    'Нужен планшет с VuroStudio',
  ],
  'Requires a Pad with teachpendant software': [
    '需配合装有示教器软件的平板使用',
    'ティーチペンダントソフトを搭載したタブレットが必要です',
    '티치펜던트 소프트웨어가 설치된 태블릿이 필요합니다',
    'Нужен планшет с программой пульта обучения',
  ],
  'Switch to Wireless Teaching?': [
    '切换到无线示教？',
    '無線ティーチングに切り替えますか？',
    '무선 티칭으로 전환하시겠습니까?',
    'Перейти на беспроводное обучение?',
  ],
  "1. You can't use the wired teaching pendant anymore, but can switch back anytime.": [
    '1. 您将无法再使用有线示教器，但可随时切换回来。',
    '1. 有線ティーチペンダントは使えなくなりますが、いつでも元に戻せます。',
    '1. 유선 티치펜던트를 더 이상 사용할 수 없지만 언제든지 다시 전환할 수 있습니다.',
    '1. Проводной пульт обучения перестанет работать, но вернуться к нему можно в любой момент.',
  ],
  'Apply and Restart': [
    '应用并重启',
    '適用して再起動',
    '적용 후 다시 시작',
    'Применить и перезапустить',
  ],
} satisfies Record<string, Row>

export default blocked
declare global {
  // Interfaces of one name merge, so other text files can add their own member beside this one.
  interface TextFiles {
    blocked: typeof blocked
  }
}
