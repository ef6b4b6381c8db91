// @vitest-environment node
import { expect, test } from 'vitest'
import { normalise } from './paths.ts'
import { routes } from './routes.ts'

/**
 * Addresses of the real shop: what several begin with, and then how each of them ends. The development shop takes its own from the
 * app, so it would follow the app to a wrong one.
 */
const realAddresses = `
  /api/addon/ addonisexit
  /api/address/ lists
  /api/adv/ detail
  /api/captcha/ captcha
  /api/cart/ add calculate count delete edit editbundling goodslists goodsnum lists rebuyorder
  /api/config/ getcaptchaconfig getversion init servicer
  /api/diyview/ bottomnav info memberindex
  /api/fenxiaoagent/ getagentorderlist getsignrecord goodslistsc
  /api/findpassword/ mobile mobilecode
  /api/game/ recordpage
  /api/goods/ aftersale defaultsearchwords hotsearchwords modifyclicks
  /api/goodsbrowse/ add delete page
  /api/goodscategory/ tree
  /api/goodscollect/ delete page
  /api/goodsevaluate/ add again config firstinfo getgoodsevaluate page
  /api/goodssku/ detail getinfoforcategory getordercustomer goodsbreedpage info page pagecomponents recommend searchgoodsbykeyword tree
  /api/help/ info
  /api/helpclass/ lists
  /api/login/ login mobile mobilecode
  /api/member/ bindmobliecode checkmobile getfenxiaolist id info inviteqrcode invoice memberbusinessscope modifybirthday modifyheadimg modifymobile modifynickname modifypassword modifypaypassword modifyrealname modifysex modifyusername paypwdcode pwdmobliecode updatememberopenid verifypaypwdcode
  /api/memberaccount/ fromtype info page sum
  /api/memberaddress/ add delete edit info page setdefault tranaddressinfo
  /api/memberbankaccount/ add defaultinfo delete edit info page setdefault
  /api/memberlabel/ lists
  /api/memberlevel/ lists
  /api/membersignin/ award getsignstatus issign signin
  /api/memberwithdraw/ apply config detail info page transfertype
  /api/notice/ info
  /api/order/ agentdetail agentpay close detail evluateinfo getinvoice getsettlementtype lists num ordercount ordergoodsannex package pay takedelivery uploadvoucher
  /api/ordercreate/ calculate create payment verifyarea
  /api/orderrefund/ calculaterefund delivery detail lists refund refunddata
  /api/pay/ getbalanceconfig info pay status type
  /api/qualification/ getbusinessscope getmemberqualification getqualificationconfig qualificationaudit qualificationauditpass qualificationauditreject qualificationearlywarning qualificationupload
  /api/register/ aggrement config labellist mobilecode privacy username
  /api/site/ info status
  /api/store/ info page
  /api/tripartite/ mobile mobilecode
  /api/upload/ headimg headimgbase64
  /api/verify/ checkisverifier getverifytype lists verify verifyinfo
  /bale/api/bale/ detail
  /bale/api/ordercreate/ verifyarea
  /bargain/api/bargain/ bargain info launch launchpage record
  /bargain/api/goods/ bargaininglist detail info page
  /bargain/api/ordercreate/ calculate create payment verifyareaorstock
  /birthdaygift/api/config/ config receive
  /blindbox/api/blindbox/ blindboxinfo box myblindbox
  /blindbox/api/goods/ boxpage categorylist info page
  /blindbox/api/order/ boxdetail create createorder
  /bundling/api/bundling/ detail lists page
  /bundling/api/ordercreate/ calculate create payment
  /cards/api/cards/ info lottery
  /coupon/api/coupon/ couponbyid goodscoupon memberpage num receive receiveall receivednum typeinfo typepagelists
  /discount/api/discount/ page
  /egg/api/egg/ info lottery
  /fenxiao/api/account/ page
  /fenxiao/api/apply/ applyfenxiao status
  /fenxiao/api/config/ agreement basics fenxiao withdraw
  /fenxiao/api/fenxiao/ detail level poster salelists sourceinfo subteam team teamnum
  /fenxiao/api/goods/ detail page
  /fenxiao/api/goodscollect/ add delete page
  /fenxiao/api/level/ lists
  /fenxiao/api/order/ info newmemberpage newpage
  /fenxiao/api/withdraw/ apply page
  /getfree/api/getfree/ page
  /groupbuy/api/goods/ detail info page
  /groupbuy/api/ordercreate/ calculate create payment verifyareaorstock
  /hongbao/api/hongbao/ divide info launch launchpage lists poster
  /manjian/api/manjian/ info
  /membercancel/api/membercancel/ accountinfo agreement apply cancelapply config info
  /memberconsume/api/config/ info
  /memberrecharge/api/memberrecharge/ config page
  /memberrecharge/api/order/ page
  /memberrecharge/api/ordercreate/ create
  /memberrecommend/api/memberrecommend/ info lists poster
  /memberregister/api/config/ config
  /multiaccount/api/multiaccount/ lists
  /newlive/api/live/ courseaccess page
  /notes/api/notes/ detail group lists
  /notes/api/record/ add delete isdianzan
  /pinfan/api/goods/ detail info page
  /pinfan/api/order/ detail page
  /pinfan/api/ordercreate/ payment verifyareaorstock
  /pinfan/api/pinfangroup/ info lists
  /pintuan/api/goods/ detail info page
  /pintuan/api/order/ detail page
  /pintuan/api/ordercreate/ calculate create payment verifyareaorstock
  /pintuan/api/pintuangroup/ info lists
  /pointexchange/api/goods/ detail info page
  /pointexchange/api/order/ close info page
  /pointexchange/api/ordercreate/ calculate create payment
  /presale/api/goods/ detail info page
  /presale/api/order/ detail page
  /presale/api/ordercreate/ depositcalculate depositcreate depositpayment
  /salecontrol/api/salecontrol/ addsalemember deletesalemember lists salecontrollist salecontrolsalerlist salemembergroup salememberlist searchsalemember
  /scenefestival/api/config/ config receive
  /seckill/api/ordercreate/ calculate create payment verifyareaorstock
  /seckill/api/seckill/ lists
  /seckill/api/seckillgoods/ detail info page
  /servicer/api/chat/ bind bye chatimg dialogs keyword say
  /staff/api/publicmember/ addvisitinfo appointmentmember cancelappointmentmember getaddress getmemberappointmentcount getmemberappointmentdetail getpublicmemberlist getvisitmemberinfo memberappointmentlist
  /staff/api/salesman/ customerordernum customervisitnum getcommissionlist getgoodscommission getmembercountlist getnationalagencyinfo getregionlist getsalesmancommissioncount getsalesmanregion getsalesmanrewardcount getsalesmantask getsalesmantaskdetail info infobyid inviteqrcode memberlabel mydata myteamlist onlinecustomerlist rewardlist salesmancentre salesmancustomer salesmanlist salesmantaskgoodsdetail salesmantaskgoodslist salesmantaskorder stockoutlog
  /staff/api/salesmanagent/ changemember changemembertype getagent memberlist
  /staff/api/salesmanorder/ getnationalagencypage getordercount getsalesmanordercount page
  /staff/api/salesmanwithdrawal/ apply info statistics withdrawallist withdrawalmoney
  /supermember/api/membercard/ agreement firstcard lists recommendcard
  /supermember/api/ordercreate/ create
  /topic/api/ordercreate/ calculate create payment
  /topic/api/topic/ page
  /topic/api/topicgoods/ detail info page
  /turntable/api/turntable/ info lottery
  /weapp/api/weapp/ authcodetoopenid
  /wholesale/api/goods/ page
`

// The check runs one way. An address in the list without a route fails the test, but a route that
// is absent from the list passes, so a new endpoint is covered only after its address is added
// above. Only paths are compared: no request is sent, no handler runs, and a route with the wrong
// method would still pass here.
test('the app asks at the addresses of the real shop', () => {
  // The routes go through normalise, but the list above doesn't. Its entries must therefore be
  // written in the form that normalise gives, which is why they read qualificationaudit where the
  // app may write qualificationAudit. An entry in another form would be reported as missing
  // although the shop answers it. The Set serves the lookup below and hides paths that occur
  // twice; shop.test.ts checks for those.
  const asked = new Set(routes.map(({ path }) => normalise(path)))
  // One line of the string stands for several addresses, hence flatMap: it joins the small lists
  // made from the lines into one flat list of full addresses. The whole string is read as data, so
  // a remark written inside it would be taken for addresses too.
  const real = realAddresses
    .trim()
    .split('\n')
    .flatMap((line) => {
      // The inner trim removes the indentation, which would otherwise make the first word empty
      // and push the real beginning among the ends. Words must be one space apart: two spaces in a
      // row give an empty end, and so an address that is just the beginning. The default for
      // beginning satisfies the type checker; split with a separator gives at least one word, even
      // for an empty line.
      const [beginning = '', ...ends] = line.trim().split(' ')
      // Nothing is put between the two parts, so a beginning must close with its slash.
      // '/api/address/ lists' gives '/api/address/lists', and '/api/memberlevel/ lists' gives
      // '/api/memberlevel/lists'. A line with five ends gives five addresses, and a line without
      // ends gives none, so a beginning left alone on its line is not checked at all.
      return ends.map((end) => beginning + end)
    })
  // Comparing the missing addresses with an empty list, instead of testing a boolean, makes a
  // failure print exactly which addresses have no route. They appear in the order of the list
  // above. If one turns up after a change to the app, compare the path in the app's contract with
  // the list before touching the list, since the list is the fixed side of this comparison.
  expect(real.filter((address) => !asked.has(address))).toEqual([])
})
