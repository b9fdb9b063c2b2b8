/*
 * Reads the processor time of the page's process through a DevTools session, first with the window
 * open and then with all windows hidden. Each state gets a pause to settle before it is sampled
 * five times, ten seconds each. The Performance domain has to be enabled before the first reading,
 * or there are no metrics to find.
 */
import type { CDPSession } from 'playwright-core';
import type { Measure } from './measure.ts';

const seconds = 10;

/** How much of one core a window takes while nobody touches it, in percent. */
export const measure: Measure = async ({ openPerson }) => {
  const { page, desktop, close } = await openPerson();
  await page.locator('[data-nav-key="communities"]').waitFor();
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Performance.enable');
  // What a start leaves for later is done by then.
  await page.waitForTimeout(20_000);
  const seen = await rest(devTools);
  await desktop.evaluate(({ BrowserWindow }) => {
    for (const window of BrowserWindow.getAllWindows()) window.hide();
  });
  await page.waitForTimeout(5_000);
  const hidden = await rest(devTools);
  await close();
  return [
    { name: 'A window at rest', unit: '%', times: seen, floor: 0, target: 1 },
    { name: 'A window in the tray', unit: '%', times: hidden, floor: 0, target: 0.3 },
  ];
};

async function rest(devTools: CDPSession): Promise<number[]> {
  const read = async () => {
    const { metrics } = await devTools.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'ProcessTime')!.value;
  };
  const shares: number[] = [];
  let last = await read();
  while (shares.length < 5) {
    await new Promise(done => setTimeout(done, seconds * 1000));
    const next = await read();
    // The metric is a running total in seconds, so only differences count: 0.05 s more after 10 s
    // is 0.5 percent.
    shares.push(((next - last) / seconds) * 100);
    last = next;
  }
  return shares;
}
