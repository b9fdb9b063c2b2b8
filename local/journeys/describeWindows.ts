import { mkdirSync, writeFileSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { afterEach } from 'vitest';

interface Window {
  name: string;
  readonly page: Page;
}

const pictures = 'dist/pictures';
const toFileName = (test: string) => test.replaceAll(/\W+/g, '-');

/** The message of a failed test says what these windows showed. Those that open later may be added. */
export function describeWindows(windows: readonly Window[]): void {
  afterEach(async ({ task }) => {
    if (task.result?.state !== 'fail') return;
    const open = windows.filter(({ page }) => !page.isClosed());
    const views = await Promise.all(open.map(window => describe(window, task.name)));
    const { tasks } = task.suite ?? task.file;
    const before = tasks.slice(0, tasks.indexOf(task)).find(({ result }) => result?.state !== 'pass');
    if (before) views.push(`Perhaps it only misses what “${before.name}” does, which didn’t run or failed.`);
    for (const error of task.result.errors ?? []) error.message += `\n${views.join('\n')}`;
    // Whoever watches a long run needn't wait for its end.
    mkdirSync(pictures, { recursive: true });
    const messages = task.result.errors?.map(({ stack = '', message }) => `${message}\n${stack}`).join('\n\n') ?? '';
    writeFileSync(`${pictures}/${toFileName(task.name)}.txt`, messages);
  });
}

/** A window that is closed or hidden has no picture, and mustn't hide why the test failed. */
async function describe({ name, page }: Window, test: string): Promise<string> {
  const path = `${pictures}/${toFileName(test)}-${name}.png`;
  const picture = await page.screenshot({ path, timeout: 5000 }).then(
    () => path,
    () => 'no picture',
  );
  // The picture stays on the machine that ran the test; the last words on the screen, often a question, go further.
  const text = await page.locator('body').innerText({ timeout: 5000 }).catch(String);
  return `${name} saw ${picture}, at the end: "${text.replaceAll(/\s+/g, ' ').slice(-300)}"`;
}
