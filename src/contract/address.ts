export interface Region {
  id: number
  name: string
}

export interface AddressEndpoints {
  /** The regions below `pid`; 0 for the provinces. */
  '/api/address/lists': { fields: { pid: number | string }; data: Region[] }
}
