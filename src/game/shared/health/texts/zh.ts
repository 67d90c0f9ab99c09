export default {
  dossier: {
    role: {
      feeling_unwell: '{part}{discomfort}',
      injury_status: '身上有{kind}，比平时容易累、恢复体力较慢；正在恢复，休息或睡眠能加快，也可到门诊处理',
      hygiene_discomfort: '已经{days}天没洗澡，身上黏腻不舒服，想洗澡',
    },
  },
}
