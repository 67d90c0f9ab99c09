export default {
  dossier: {
    home: {
      no_furniture: '还没有安装装饰。角色购买、领取后，到家里安装。',
    },
  },
}
