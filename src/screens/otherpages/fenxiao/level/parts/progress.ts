/*
 * Turns the targets of a level into labelled rows of progress. A target that is zero, missing or
 * not a number gets no row, since the comparison with 0 fails for it.
 */
import type { Achievement } from '@/features/distribution/contract'

/**
 * The order of these keys is the order of the rows on the screen.
 */
const labels: Record<Achievement, string> = {
  one_fenxiao_order_num: '一级分销订单总数',
  one_fenxiao_order_money: '分销订单佣金总额',
  one_fenxiao_total_order: '一级分销订单总额',
  order_num: '自购订单总数',
  order_money: '自购订单总额',
  one_child_num: '一级下线人数',
  one_child_fenxiao_num: '一级下线分销商',
}

type Achievements = Record<Achievement, string>

/** What a level asks for, and how much of it is achieved. */
export const progressRows = (achieved: Achievements, targets: Achievements) =>
  (Object.keys(labels) as Achievement[])
    .filter((name) => Number(targets[name]) > 0)
    .map((name) => ({ label: labels[name], progress: `${achieved[name]}/ ${targets[name]}` }))
