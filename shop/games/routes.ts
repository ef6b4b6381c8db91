import { blindBoxRoutes } from './blindBoxes.ts'
import { gameRoutes } from './gameRoutes.ts'
import { packetRoutes } from './packetRoutes.ts'

export const prizeRoutes = [...blindBoxRoutes, ...gameRoutes, ...packetRoutes]
