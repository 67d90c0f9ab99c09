/** Layers, from back to front, of the sample resident that shows animations and clothes. */
export const CITIZEN = [
  'Bodies/Body_32x32_03.png',
  'Eyes/Eyes_32x32_02.png',
  'Outfits/Outfit_01_32x32_01.png',
  'Hairstyles/Hairstyle_01_32x32_03.png',
]
