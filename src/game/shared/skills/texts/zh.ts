/**
 * Supplies the Chinese texts under the same `dossier` keys as the English file, with the same
 * placeholder names. In `fishing_progress`, `{caught}` of `{total}` counts species and `{count}`
 * counts single fish, so the measure words 种 and 条 must stay with their own placeholders.
 * `ingredient_stock` has no leading space, unlike the English text, because its full-width
 * brackets bring their own spacing.
 */
export default {
  dossier: {
    role: {
      fishing_progress: '已钓到 {caught}/{total} 种 · 共 {count} 条',
      fish_unknown: '未知渔获',
    },
    skills: {
      cooking_label: '厨艺',
      cooking_intro:
        '决定角色能做哪些菜、出品的品质。在家下厨或在餐厅后厨掌勺都会积累经验，等级越高解锁的菜谱越多、做出精制/上品的概率越大。',
      fitness_label: '体能',
      fitness_intro: '决定角色的身体素质和战斗属性。去健身房、在家或户外锻炼都会积累经验，等级越高战斗属性加成越强。',
      programming_label: '编程',
      programming_intro: '写代码的本事。达到岗位门槛后可以应聘程序员，上班表现也会继续积累经验。',
      service_label: '服务',
      service_intro: '待人接物的功夫。影响服务员等接待类岗位的应聘与表现。',
      farming_label: '农艺',
      farming_intro:
        '经营私人农场的本事。完成农活会积累经验；等级越高，越能看清作物阶段和水肥虫草状态、掌握精确农艺知识，但不会直接提高产量或生长速度。',
      taming_label: '驯兽',
      taming_intro:
        '在公园和海滩寻找野猫，通过陪伴逐渐取得信任。等级越高，寻找和亲近越熟练；收服后获得对应名牌，猫会住进家里。',
      fishing_label: '钓鱼',
      fishing_intro:
        '海滩垂钓的本事。每甩完一杆都会积累经验；等级越高，上钩越快、起竿成功率越高、稀有渔获机会越大。不管有没有受雇工作都能钓鱼。',
      medical_label: '医术',
      medical_intro: '诊断和照护病人的本事。门诊工作会积累经验；等级越高，越能辨认具体病情并给出合适的处置。',
      tailoring_label: '裁缝',
      tailoring_intro: '在工作室的缝纫机上做衣服的手艺。每做成一件都会积累经验；等级越高，做出高档属性衣服的机会越大。',
      singing_label: '唱功',
      singing_intro: '在允许卖唱的城市街道演唱，积累唱功经验。唱功影响原创歌曲品级，达到熟手可预约角色酒吧演唱会。',
      bartending_label: '调酒',
      bartending_intro: '调制鸡尾酒的手艺。在酒吧调酒或研发配方都会积累经验；等级越高，调出好品质酒的机会越大。',
    },
    skill: {
      ingredient_stock: '（存{n}）',
    },
  },
}
