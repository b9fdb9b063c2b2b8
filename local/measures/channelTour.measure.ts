import type { CDPSession } from 'playwright-core';
import type { Measure } from './measure.ts';

/** Megabytes that the page holds on to. */
async function readMemory(tools: CDPSession): Promise<number> {
  await tools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await tools.send('Runtime.getHeapUsage');
  return usedSize / 1e6;
}

/** Goes through fifty channels and back. Afterwards the page may hold on to no more than after fifty others. */
export const measure: Measure = async ({ openPerson, floors, backend }) => {
  const { page, close } = await openPerson();
  await page.locator('[data-nav-key="communities"]').click();
  await page.getByRole('button', { name: 'Open The whole town' }).last().click();
  await page.locator('.message-list [data-message-id]').first().waitFor();
  // All 5,000 members have loaded.
  await page.locator('.communities-members [data-arrow-stop]').nth(9).waitFor();
  const tools = await page.context().newCDPSession(page);
  // The engine compiles what runs often, which takes memory too.
  await page.evaluate(visitChannels, 1);
  const topics = backend.joinedTopics().length;
  const memory = await readMemory(tools);
  const times = await page.evaluate(visitChannels, 51);
  const memoryAfter = await readMemory(tools);
  const topicsAfter = backend.joinedTopics().length;
  await close();
  return [
    { name: 'Another channel is there', times, floor: floors.frame, target: 100 },
    { name: 'Memory after 50 channels', unit: 'MB', times: [memoryAfter], floor: memory, target: 1.1 * memory },
    { name: 'Realtime channels after them', unit: '', times: [topicsAfter], floor: topics, target: topics },
  ];
};

/** Runs in the page. */
async function visitChannels(first: number) {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const times: number[] = [];
  const names = Array.from({ length: 50 }, (_, number) => `street-${first + number}`);
  for (const name of [...names, 'town-square']) {
    const started = performance.now();
    document.querySelector<HTMLElement>(`.communities-sidebar [aria-label="${name}"]`)!.click();
    do await nextFrame();
    while (document.querySelector('.chat-main')?.ariaLabel !== name);
    // The frame that was prepared now is on screen when the next one begins.
    await nextFrame();
    times.push(performance.now() - started);
  }
  while (!document.querySelector('.message-list [data-message-id]')) await nextFrame();
  return times;
}
