export type Region = typeof noRegion
export const noRegion = { id: 0, name: '' }

export interface AddressEndpoints {
  /** The regions below `pid`; 0 for the provinces. */
  '/api/address/lists': { fields: { pid: number | string }; data: Region[] }
}
