/**
 * Chinese map texts; one form of the count serves for all numbers.
 */
export default {
  chrome: {
    map: {
      people_n: '{n} 人',
      roots: {
        residential: '居住区',
        commercial: '商业区',
        downtown: '市区',
        office: '办公区',
        outdoor: '户外',
        agriculture: '农业区',
      },
    },
  },
}
