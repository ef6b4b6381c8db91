import type { AccountEndpoints } from '@/features/account/contract'
import type { AddressEndpoints } from '@/features/address/contract'
import type { AdvEndpoints } from '@/features/site/contract/adv'
import type { CartEndpoints } from './cart'
import type { ConfigEndpoints } from './siteConfig'
import type { DiyviewEndpoints } from '@/features/layouts/contract'
import type { InviteEndpoints } from '@/features/account/invite'
import type { MemberEndpoints } from '@/features/member/contract'
import type { NewliveEndpoints } from '@/features/support/newlive'
import type { PromotionEndpoints } from '@/features/promotions/contract'
import type { QualificationEndpoints } from '@/features/qualifications/contract'
import type { RewardEndpoints } from '@/features/account/reward/contract'
import type { SiteEndpoints } from '@/features/site/contract'
import type { StoreEndpoints } from '@/features/stores/contract'
import type { TripartiteEndpoints } from '@/features/account/tripartite'
import type { UploadEndpoints } from './uploadContract'

/** The shop's answer to every request. */
export interface ApiResponse<Data = unknown> {
  /** 0 or more for success. */
  code: number
  message: string
  data?: Data
  /** Replaces the login token. */
  refreshtoken?: string
  /** The shop's time in seconds, to start countdowns from. */
  timestamp?: number
}

/**
 * All endpoints, from a file per family. Each has its request `fields`, the `data` of its answer, and as `extra` what
 * stands next to `data`. The app and the development shop are both type-checked against them.
 */
export interface Endpoints
  extends
    AccountEndpoints,
    AddressEndpoints,
    AdvEndpoints,
    CartEndpoints,
    ConfigEndpoints,
    DiyviewEndpoints,
    InviteEndpoints,
    MemberEndpoints,
    NewliveEndpoints,
    PromotionEndpoints,
    QualificationEndpoints,
    RewardEndpoints,
    SiteEndpoints,
    StoreEndpoints,
    TripartiteEndpoints,
    UploadEndpoints {}

export type Path = keyof Endpoints

export type Data<P extends Path> = Endpoints[P] extends { data: infer Value } ? Value : unknown
export type Extra<P extends Path> = Endpoints[P] extends { extra: infer Value extends object }
  ? Value
  : object
export type Fields<P extends Path> = Endpoints[P] extends { fields: infer Value extends object }
  ? Value
  : Record<string, never>
export type Reply<P extends Path> = ApiResponse<Data<P>> & Partial<Extra<P>>
