/** A province, city or district, by the shop's own numbers. */
export interface Region {
  id: number
  name: string
}

export interface AddressEndpoints {
  /** The regions directly below another; `pid` 0 gives the provinces. */
  '/api/address/lists': { fields: { pid: number | string }; data: Region[] }
}
