/*
 * Holds the popup's texts, keyed by their English wording, each with its Chinese, Japanese, Korean
 * and Russian translation in that order.
 */
import type { Row } from '@/texts/rows'

/**
 * `satisfies` checks the rows but keeps the exact keys in the type, which an annotation as a
 * Record would widen to any string.
 */
const popupNode = {
  'Shows the message below on the screen, and waits for the user to dismiss the dialog.': [
    '在屏幕上显示下方的消息，并等待用户关闭对话框。',
    '下のメッセージを画面に表示し、ダイアログが閉じられるまで待機します。',
    '아래 메시지를 화면에 표시하고 사용자가 대화 상자를 닫을 때까지 기다립니다.',
    'Показывает сообщение на экране и ждет, пока пользователь закроет окно.',
  ],
  'Shows the value of the selected variable, and waits for the user to dismiss the dialog.': [
    '显示所选变量的值，并等待用户关闭对话框。',
    '選択した変数の値を表示し、ダイアログが閉じられるまで待機します。',
    '선택한 변수의 값을 표시하고 사용자가 대화 상자를 닫을 때까지 기다립니다.',
    'Показывает значение выбранной переменной и ждет, пока пользователь закроет окно.',
  ],
  Text: ['文本', 'テキスト', '텍스트', 'Текст'],
  'Wait for input text......': [
    '请输入文本......',
    'テキストを入力してください...',
    '텍스트를 입력하세요...',
    'Введите текст...',
  ],
  'Popup type:': ['弹窗类型：', '種類:', '팝업 유형:', 'Тип окна:'],
  'Preview Popup': ['预览弹窗', 'プレビュー', '팝업 미리 보기', 'Просмотр'],
  'Halt program execution at this popup': [
    '在此弹窗处终止程序',
    'このポップアップでプログラムを終了',
    '이 팝업에서 프로그램 실행 정지',
    'Остановить программу после окна',
  ],
} satisfies Record<string, Row>

export default popupNode
/**
 * The interface merges with its other declarations, so the property name must be unique among
 * them.
 */
declare global {
  interface TextFiles {
    popupNode: typeof popupNode
  }
}
