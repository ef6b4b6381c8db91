/** A physical store. */
export interface StoreRecord {
  /**
   * The number that `/api/store/info` takes as its `store_id` field.
   */
  store_id: number
  store_name: string
  store_image?: string
  open_date?: string
  full_address?: string
  address?: string
  /** In kilometres. */
  distance?: number
  telphone?: string
  /** GCJ-02 degrees. */
  latitude?: number | string
  longitude?: number | string
}

/**
 * Looks up a single store; the answer is one record, not a list.
 */
export interface StoreEndpoints {
  '/api/store/info': { fields: { store_id: number }; data: StoreRecord }
}
