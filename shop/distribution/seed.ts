import type { Application } from './distributors.ts'

/** Who brought whom to the shop, by member id. */
export const seedInvitations: [inviter: number, invited: number[]][] = [
  [101, [104, 106, 107, 110, 112]],
  [104, [108, 109]],
  [107, [113]],
  [109, [111]],
]

/**
 * Distributors, with the days since they became one, and since they reached each further level. Their name is that of the member
 * unless they have chosen a different one.
 */
export const seedDistributors: { member_id: number; name?: string; age: number; ranks: number[] }[] = [
  { member_id: 101, age: 780, ranks: [560, 95] },
  { member_id: 104, age: 320, ranks: [40] },
  { member_id: 107, name: '安康推广', age: 250, ranks: [] },
  { member_id: 109, age: 200, ranks: [] },
]

export const seedApplications: (Omit<Application, 'member'> & { member_id: number })[] = [
  {
    member_id: 103,
    fenxiao_name: '百合药店',
    mobile: '13800000103',
    introduction: '',
    age: '',
    marriage_status: '',
    certificate: '',
    status: 'refused',
  },
]
