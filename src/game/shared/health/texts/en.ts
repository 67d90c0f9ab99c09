export default {
  dossier: {
    role: {
      feeling_unwell: 'Their {part} feels {discomfort}',
      injury_status:
        'They have {kind} and tire more easily, with slower energy recovery. Rest and sleep help it heal; clinic care is also available.',
      hygiene_discomfort: '{days} days without bathing; feeling grimy and wanting a wash',
    },
  },
}
