/**
 * Builds the sample courses and the HTML page shown for their streams. Starts are offsets in
 * seconds from the time at which the module loads, and ids follow the order of the list, so
 * inserting a course shifts the ids after it.
 */
const hour = 3600
/**
 * Read once at load. At 10:40 the first course gets 12:00, since 12:40 is rounded down.
 */
const now = Math.floor(Date.now() / 1000)

/** Courses with a live stream. */
export const courses = [
  { name: '感冒用药联合推荐技巧', words: '联合用药_感冒专场', start: 2 * hour },
  { name: '慢病会员管理：从建档到复购', words: '慢病会员管理_从建档到复购', start: 26 * hour },
  { name: 'GSP 检查常见问题解析', words: 'GSP检查_常见问题解析', start: 74 * hour },
  { name: '中药饮片验收与养护', words: '中药饮片_验收与养护', start: -22 * hour },
].map(({ name, words, start }, index) => ({
  course_id: index + 1,
  course_name: name,
  picture: `upload/advert/690x360/${words}.jpg`,
  // On the hour.
  start_time: Math.floor((now + start) / hour) * hour,
}))

/** The page that would show the stream. */
export const livePage = {
  type: 'text/html; charset=utf-8',
  bytes: new TextEncoder().encode(
    '<!doctype html><meta name="viewport" content="width=device-width"><title>直播间</title>' +
      '<body style="margin:0;background:#14202e;color:#fff;font:16px sans-serif;text-align:center">' +
      '<h1 style="margin:0;padding:80px 24px;background:#24405f;font-size:22px">直播间（示例）</h1>' +
      '<p>讲师正在准备，请稍候……</p>',
  ),
}
