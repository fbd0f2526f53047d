/*
 * Holds the lamp page's texts by key and adds their type to the global `TextFiles`, so that the
 * exact keys are known to the type checker.
 */
import type { Row } from '@/texts/rows'

/**
 * Rows run Chinese, Japanese, Korean, Russian. A fifth entry gives the English where the key
 * doesn't serve for it: '设置单色' reads 'One color', and 'Lamp color' just 'Color'.
 */
const rows = {
  'Robot Base Pilot Lamp': [
    '机器人底座指示灯',
    'ロボットベースの表示灯',
    '로봇 베이스 표시등',
    'Световой индикатор основания робота',
  ],
  'Status-indicate Mode(default)': [
    '状态指示模式（默认）',
    '状態表示モード（デフォルト）',
    '상태 표시 모드(기본값)',
    'Индикация состояния (по умолчанию)',
  ],
  'Ambient Mode': ['氛围模式', 'アンビエントモード', '무드 모드', 'Декоративная подсветка'],
  'Multi-color Breath(default)': [
    '多彩呼吸（默认）',
    'マルチカラー明滅（デフォルト）',
    '다색 브리딩(기본값)',
    'Многоцветная пульсация (по умолчанию)',
  ],
  'Galaxy Flow': ['星河流动', 'ギャラクシーフロー', '은하 흐름', 'Млечный путь'],
  'Star Flow': ['星光流转', 'スターフロー', '별빛 흐름', 'Звездный поток'],
  'Single-color Breath': ['单色呼吸', '単色明滅', '단색 브리딩', 'Одноцветная пульсация'],
  'Single-color Steady': ['单色常亮', '単色点灯', '단색 점등', 'Одноцветное свечение'],
  'Two-color Breath': ['双色呼吸', '2色明滅', '2색 브리딩', 'Двухцветная пульсация'],
  设置单色: ['设置单色', '単色に設定', '단색 설정', 'Один цвет', 'One color'],
  设置双色: ['设置双色', '2色に設定', '2색 설정', 'Два цвета', 'Two colors'],
  'Lamp color': ['颜色', '色', '색상', 'Цвет', 'Color'],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    pilotLamp: typeof rows
  }
}
