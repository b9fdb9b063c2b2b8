import { execFileSync, spawn, spawnSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { afterAll, expect, test, vi } from 'vitest';
import { describeWindows } from './describeWindows.ts';

/** Ids of running processes with their parents. One that has ended and only waits to be noticed doesn't run. */
function runningProcesses(): Map<number, number> {
  const lines = execFileSync('ps', ['-eo', 'pid=,ppid=,stat='], { encoding: 'utf8' }).trim().split('\n');
  const fields = lines.map(line => line.trim().split(/\s+/));
  return new Map(
    fields.filter(([, , state]) => !state?.startsWith('Z')).map(([id, parent]) => [Number(id), Number(parent)]),
  );
}

function startedBy(id: number, all = runningProcesses()): number[] {
  const children = [...all].filter(([, parent]) => parent === id).map(([child]) => child);
  return children.flatMap(child => [child, ...startedBy(child, all)]);
}

/** One for all tests, as the demo world takes longer to build than to open. */
const data = mkdtempSync(join(tmpdir(), 'start-'));
const groups: number[] = [];
const windows: { name: string; page: Page }[] = [];
describeWindows(windows);

afterAll(() => {
  // Nothing is left of the groups unless a test has failed.
  for (const group of groups) spawnSync('kill', ['-KILL', '--', `-${group}`]);
  rmSync(data, { recursive: true, force: true });
});

async function startApplication(person = 'first') {
  const parameters = ['start', '--', '--data', data, '--profile', person];
  // A process group of its own, as a terminal gives it.
  const npm = spawn('npm', parameters, { detached: true, stdio: 'ignore' }).pid!;
  groups.push(npm);
  const window = await findWindow(join(data, 'demo/people', person));
  windows.push({ name: person, page: window });
  const processes = [npm, ...startedBy(npm)];
  return { npm, window, running: () => processes.filter(id => runningProcesses().has(id)) };
}

function findWindow(userData: string): Promise<Page> {
  return vi.waitFor(
    async () => {
      const [port] = readFileSync(join(userData, 'Chromium/DevToolsActivePort'), 'utf8').split('\n');
      const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`, { noDefaults: true });
      const pages = browser.contexts().flatMap(context => context.pages());
      return pages.find(page => page.url().startsWith('http')) ?? Promise.reject(new Error('No window yet.'));
    },
    // The first start builds the demo world.
    { timeout: 180_000, interval: 200 },
  );
}

// Before the others: after an end without a warning, the next start asks about it.
test('a second person joins, and stays until both have closed their windows', async () => {
  const first = await startApplication();
  const ben = await startApplication('ben');
  expect(new URL(ben.window.url()).origin).toBe(new URL(first.window.url()).origin);
  // Only the first begins with the setup of a new computer.
  await first.window.getByRole('heading', { name: 'Good to have you here' }).waitFor();
  await ben.window.getByLabel('Email or username').waitFor();
  await first.window.close();
  await ben.window.reload();
  await ben.window.close();
  await expect.poll(() => [...first.running(), ...ben.running()]).toEqual([]);
});

test.for<[ending: string, end: (npm: number) => void]>([
  ['Ctrl+C', npm => process.kill(-npm, 'SIGINT')],
  ['SIGTERM to npm', npm => process.kill(npm, 'SIGTERM')],
  ['SIGKILL to npm', npm => process.kill(npm, 'SIGKILL')],
])('%s leaves no process of `npm start` behind', async ([, end]) => {
  const { npm, running } = await startApplication();
  end(npm);
  await expect.poll(running).toEqual([]);
});
