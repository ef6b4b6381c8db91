/*
 * Draws a campaign card for each tag setting and checks which tag it shows. `tagImg` is given in
 * every row, so the picture may appear only when `goodsTag` is `diy`, and the text only when it is
 * `default`.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { blockSettings } from '@/features/layouts/settings'
import { noTopic } from '@/features/promotions/topic/contract'
import { readAs } from '@/platform/json'
import TopicCard from './TopicCard.vue'

/** The page editor keeps the picture when the staff choose a different tag. */
const tagImg = { imageUrl: 'upload/tag.png' }

test.each([
  ['default', '新品', 0],
  ['diy', undefined, 1],
  ['', undefined, 0],
])('a campaign with the tag “%s” has the text %s and %i pictures', (goodsTag, text, pictures) => {
  const topic = { ...noTopic, topic_adv: 'upload/a.png', recommend_way: 1 }
  const page = mount(TopicCard, { topic, value: readAs({ goodsTag, tagImg }, blockSettings.Topic) })
  // Without a tag element the chain gives `undefined`, which the last two rows expect.
  expect(page.querySelector('.topic-card__tag')?.textContent).toBe(text)
  expect(page.querySelectorAll('img[src$="tag.png"]')).toHaveLength(pictures)
})
