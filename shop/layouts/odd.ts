/**
 * A malformed and hostile layout to test the home screen with: missing settings, numbers as text, unknown blocks,
 * dangerous HTML and links.
 */
export const oddLayout = {
  global: {
    title: '测试布局',
    bgColor: 'url(javascript:alert(1))',
    bgUrl: '");background:red;x:url("',
    topNavbg: '0',
    openBottomNav: 'true',
    popWindow: {
      count: '0',
      imageUrl: 'upload/advert/560x700/弹窗广告_数字写成了文字.jpg',
      link: { wap_url: 'javascript:alert(1)' },
    },
  },
  value: [
    null,
    'Text',
    {},
    { controller: 7 },
    { controller: 'constructor' },
    { controller: 'NobodyKnowsThis', list: [{}] },
    { controller: 'Search' },
    { controller: 'Search', borderType: '1', textColor: 'grey', title: null },
    { controller: 'ImageAds' },
    { controller: 'ImageAds', selectedTemplate: 'carousel-posters', list: [] },
    {
      controller: 'ImageAds',
      selectedTemplate: 'carousel-posters',
      list: [
        { imageUrl: 'upload/advert/尺寸未知的广告_高度取自图片本身.jpg', imgWidth: '0', imgHeight: '' },
        { imageUrl: 'http://127.0.0.1:1/lost.png', link: null },
        null,
      ],
    },
    {
      controller: 'ImageAds',
      list: [{ imageUrl: 'upload/advert/710x200/点击放大_.jpg', link: { name: 'PREVIEW' } }],
    },
    { controller: 'GraphicNav', showType: '0', list: [{ title: '没有颜色的文字看不见' }] },
    {
      controller: 'GraphicNav',
      showType: '3',
      textColor: '#1f2329',
      backgroundColor: '#fff',
      marginTop: '10',
      selectedTemplate: 'imageNavigation',
      list: [
        { title: '非常非常非常非常长的导航名称', imageUrl: 'upload/entry/西药.png', link: { wap_url: 5 } },
        {
          title: '外部网址',
          imageUrl: 'upload/entry/帮助.png',
          link: { wap_url: 'https://example.com/?a=1&b=2' },
        },
        { title: '脚本', link: { wap_url: 'javascript:alert(document.cookie)' } },
        { title: '没有这个页面', link: { wap_url: '/pages/nowhere/nowhere' } },
        { title: '打电话', link: { mobile: 13800000000 } },
      ],
    },
    { controller: 'Notice', list: 'none' },
    { controller: 'Notice', list: [{ title: '<img src=x onerror=alert(1)> 只有一条公告' }] },
    { controller: 'Title', title: '没有链接的标题', textColor: '#1f2329' },
    { controller: 'RubikCube' },
    {
      controller: 'RubikCube',
      selectedTemplate: 'custom-rubik-cube',
      diyHtml:
        '<div style=&quot;color:#0b7a4b;padding:12px&quot;>自定义魔方<script>alert(1)</script><img src=x onerror=&quot;alert(1)&quot;></div>',
    },
    {
      controller: 'RichText',
      backgroundColor: '#fff',
      padding: '10',
      html: '<p>富文本  保留  空格</p><iframe src="https://example.com"></iframe><a href="javascript:alert(1)">点我</a><form><input></form>',
    },
    { controller: 'HorzLine', marginTop: '8', borderStyle: 'dashed' },
    { controller: 'HorzBlank', height: '-20' },
    { controller: 'Text', textColor: '#1f2329', fontSize: '16', list: [{ title: '字号写成了文字' }, 'x'] },
    { controller: 'TextNav', textColor: '#1f2329', list: {} },
    { controller: 'TopCategory', title: '首页' },
  ],
}
