/*
 * Joins the routes of blind boxes, cabinets, games and red packets into one list.
 */
import { blindBoxRoutes } from './blindBoxes.ts'
import { cabinetRoutes } from './cabinetRoutes.ts'
import { gameRoutes } from './gameRoutes.ts'
import { packetRoutes } from './packetRoutes.ts'

export const prizeRoutes = [...blindBoxRoutes, ...cabinetRoutes, ...gameRoutes, ...packetRoutes]
