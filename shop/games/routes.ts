import { gameRoutes } from './gameRoutes.ts'

export const prizeRoutes = [...gameRoutes]
