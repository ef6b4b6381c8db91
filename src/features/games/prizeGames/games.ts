import { requestMember } from '@/features/member/memberRecord'
import { accountInfo } from '@/features/wallet/contract'
import type { Reply } from '@/services/endpoint'
import { request } from '@/services/request'
import { gameEndpoints } from './contract'

/** What decides whether a customer can draw. */
export interface Player {
  point: number
  member_level?: number
}

export interface Game extends ReturnType<typeof gameEndpoints> {
  /** Also the name of its picture. */
  addon: 'turntable' | 'egg' | 'cards'
  /** Shown while the add-on is switched off. */
  off: string
  title: string
  route: string
  player: () => Promise<Reply<Player | undefined>>
  /** Tells customers of other levels at once that they can't draw. */
  checksLevel?: boolean
}

const askPoints = () => request(accountInfo, { account_type: 'point' })

export const turntable: Game = {
  ...gameEndpoints('turntable'),
  addon: 'turntable',
  off: '商家未开启幸运抽奖',
  title: '幸运大转盘',
  route: '/otherpages/game/turntable/turntable',
  player: requestMember,
  checksLevel: true,
}

export const eggs: Game = {
  ...gameEndpoints('egg'),
  addon: 'egg',
  off: '商家未开启砸金蛋',
  title: '砸金蛋',
  route: '/otherpages/game/smash_eggs/smash_eggs',
  player: askPoints,
}

export const cards: Game = {
  ...gameEndpoints('cards'),
  addon: 'cards',
  off: '商家未开启刮刮乐',
  title: '刮刮乐',
  route: '/otherpages/game/cards/cards',
  player: askPoints,
}
