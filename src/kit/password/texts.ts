/*
 * Holds the texts of the password question in the row order Chinese, Japanese, Korean, Russian,
 * and adds their keys to the global `TextFiles` type under `password`.
 */
import type { Row } from '@/texts/rows'

const password = {
  Unlock: ['解锁', 'ロック解除', '잠금 해제', 'Разблокировать'],
  'Password is empty. please enter your password!': [
    '密码为空，请输入密码！',
    'パスワードが空です。パスワードを入力してください。',
    '비밀번호가 비어 있습니다. 비밀번호를 입력해 주세요!',
    'Введите пароль!',
  ],
  'The password is wrong. Please enter it again': [
    '密码错误，请重新输入',
    'パスワードが違います。もう一度入力してください',
    '비밀번호가 틀렸습니다. 다시 입력해 주세요',
    'Неверный пароль. Введите его еще раз',
  ],
} satisfies Record<string, Row>

export default password
declare global {
  interface TextFiles {
    password: typeof password
  }
}
