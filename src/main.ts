document.querySelector('#app')!.setAttribute('data-started', '')
