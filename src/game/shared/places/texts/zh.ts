export default {
  chrome: {
    map: {
      people_n: '{n} 人',
      roots: {
        residential: '住宅区',
        commercial: '商业区',
        downtown: '市中心',
        office: '办公区',
        outdoor: '郊外',
        agriculture: '农业区',
      },
    },
  },
}
