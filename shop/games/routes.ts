import { gameRoutes } from './gameRoutes.ts'
import { packetRoutes } from './packetRoutes.ts'

export const prizeRoutes = [...gameRoutes, ...packetRoutes]
