/*
 * Photographs the preview on the page for creating a role five times, draws a sheet of the small
 * canvases in its rows, and times a guest's way into the game by keyboard. It has no assertions,
 * so it fails only if a step throws or runs out of time. The results are pictures under
 * `/tmp/team/entry` and a line on the console.
 */
import { test } from 'vitest'
import { startServer } from './client'
import { openPlayer, openVisitor, keyboardOn, chooseSomebody } from './entry-player'
const server = await startServer()
test('tmp sweep', {timeout:300000}, async () => {
  const {page}=await openPlayer(server,'/world/willow_quay/create-role')
  await page.locator('.look-row').first().waitFor()
  for (let i=0;i<5;i++){ await page.waitForTimeout(1700); await page.locator('.look-preview').screenshot({path:`/tmp/team/entry/w${i}.png`}) }
  const data = await page.evaluate(async()=>{
    const out=document.createElement('canvas'); out.width=31*36; out.height=8*36; const c=out.getContext('2d')!; c.fillStyle='#e3cfa5'; c.fillRect(0,0,2000,400)
    const rows=[...document.querySelectorAll('.look-row')]
    // Each round fills one column of 36 pixels, after a pause of 700 ms for the canvases to
    // redraw.
    for(let i=0;i<31;i++){ for(const r of [0,1,2,4,6]){ rows[r]!.querySelectorAll('button')[1]!.click(); await new Promise(r=>setTimeout(r,5))} await new Promise(r=>setTimeout(r,700)); rows.forEach((r,j)=>{const k=r.querySelector('canvas'); if(k)c.drawImage(k,i*36,j*36)}) }
    return out.toDataURL()})
  ;(await import('node:fs')).writeFileSync('/tmp/team/entry/sw.png',Buffer.from(data.split(',')[1]!,'base64'))
  const t=Date.now(); const v=await openVisitor(server,'/'); const k=keyboardOn(v.page); await k.press('Play as a guest'); await k.press('Allow and continue'); await chooseSomebody(v.page); await k.press('Create character'); await v.page.waitForURL(/role_id/); console.log('guest ms',Date.now()-t)
})
