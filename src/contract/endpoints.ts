import type { AccountEndpoints } from './account'
import type { AddressEndpoints } from './address'
import type { AdvEndpoints } from './adv'
import type { CartEndpoints } from './cart'
import type { ConfigEndpoints } from './config'
import type { DiyviewEndpoints } from './diyview'
import type { InviteEndpoints } from './invite'
import type { MemberEndpoints } from './member'
import type { NewliveEndpoints } from './newlive'
import type { PromotionEndpoints } from './promotions'
import type { QualificationEndpoints } from './qualification'
import type { RewardEndpoints } from './reward'
import type { SiteEndpoints } from './site'
import type { StoreEndpoints } from './store'
import type { TripartiteEndpoints } from './tripartite'
import type { UploadEndpoints } from './upload'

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
