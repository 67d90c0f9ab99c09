export default {
  dossier: {
    home: {
      no_furniture: 'No decor installed yet. Your character can buy, collect and install it at home.',
    },
  },
}
