import { build } from 'esbuild';
import { type Browser, chromium, type Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { findChromium } from '#local/shell/findChromium.ts';

// Only a browser lays out and scrolls, so the list of the kit page runs in one: 100,000 lines, most of them higher
// than their estimate.
const sample = `
  import { createRoot } from 'react-dom/client';
  import { section } from './virtualList.kit.tsx';
  createRoot(document.body).render(<section.Sample />);
`;

let browser: Browser;
let page: Page;

beforeAll(async () => {
  const stdin = { contents: sample, resolveDir: import.meta.dirname, loader: 'tsx' as const };
  const define = { 'process.env.NODE_ENV': '"production"' };
  const { outputFiles } = await build({ stdin, bundle: true, define, jsx: 'automatic', outdir: 'dist', write: false });
  const [script, style] = ['.js', '.css'].map(end => outputFiles.find(({ path }) => path.endsWith(end))!.text);
  browser = await chromium.launch({ executablePath: findChromium(), args: ['--no-sandbox'] });
  page = await browser.newPage();
  await page.setContent('<!doctype html>');
  await page.addStyleTag({ content: style! });
  await page.addScriptTag({ content: script! });
  await page.getByText('Line 99999').waitFor();
});

afterAll(() => browser?.close());

/** The lines in view with their distance from its top, once two frames went by. */
const inView = () =>
  page.evaluate(async () => {
    for (const _ of 'ab') await new Promise(requestAnimationFrame);
    const view = document.querySelector('.ui-scroll-view')!.getBoundingClientRect();
    const lines = Array.from(document.querySelectorAll('.ui-kit-line'), line => {
      const { top, bottom } = line.getBoundingClientRect();
      return { name: line.textContent, top: top - view.top, isSeen: bottom > view.top && top < view.bottom };
    });
    return lines.filter(line => line.isSeen);
  });
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
const scrollTo = (top: number) =>
  page.evaluate(top => {
    document.querySelector('.ui-scroll-view')!.scrollTop = top;
  }, top);

test('whoever goes to the end sees it in the next picture, however far it was', async () => {
  await scrollTo(-3_000_000);
  await inView();
  const button = page.getByRole('button', { name: 'Show the end' });
  const hasEnd = await button.evaluate(async (button: HTMLElement) => {
    button.click();
    await null;
    return document.querySelector('.ui-virtual-list')!.textContent.includes('Line 99999');
  });
  expect(hasEnd).toBe(true);
});

test.each([
  ['in the middle', -3_000_000],
  ['at the very top', -1e9],
])('%s the reader keeps the place while rows come, go and grow', async (_, top) => {
  await scrollTo(top);
  const line = (await inView()).find(({ top }) => top >= 0);
  for (const change of ['50 older', '50 newer', '50 fewer', 'Grow every second']) {
    await press(change);
    const now = (await inView()).find(({ name }) => name === line!.name);
    expect(now?.top, change).toBeCloseTo(line!.top, 0);
  }
});

test('a conversation is followed from its end only', async () => {
  await press('Show the end');
  const last = async () => (await inView()).at(-1)!.name;
  const before = await last();
  await press('1 newer');
  const followed = await last();
  expect(followed).not.toBe(before);
  await press('Grow every second');
  expect(await last()).toBe(followed);
  await page.getByRole('checkbox').check();
  await press('50 newer');
  expect(await last()).toBe(followed);
});

test('shows a far row in the middle, and scrolls on without a jump', async () => {
  await press('Show 50000');
  const centre = async () => {
    const box = (await page.getByText('Line 50000', { exact: true }).boundingBox())!;
    return box.y + box.height / 2;
  };
  const view = (await page.locator('.ui-scroll-view').boundingBox())!;
  expect(await centre()).toBeCloseTo(view.y + view.height / 2, 0);
  const place = await centre();
  await page.mouse.move(view.x + 50, view.y + 50);
  for (let turn = 0; turn < 3; turn++) {
    await page.mouse.wheel(0, -100);
    await inView();
  }
  expect(await centre()).toBeCloseTo(place + 300, 0);
});
