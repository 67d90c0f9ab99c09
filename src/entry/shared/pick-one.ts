export const pickOne = <Option>(options: readonly Option[]): Option =>
  options[Math.floor(Math.random() * options.length)]!
