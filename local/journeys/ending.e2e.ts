import { execFileSync, spawn } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { test, vi } from 'vitest';

interface Running {
  id: number;
  parent: number;
  command: string;
}

/** Without those that have ended and only wait for their parent to notice. */
function runningProcesses(): Running[] {
  const lines = execFileSync('ps', ['-eo', 'pid=,ppid=,stat=,args='], { encoding: 'utf8' }).trim().split('\n');
  return lines.flatMap(line => {
    const [id, parent, state = '', ...command] = line.trim().split(/\s+/);
    return state.startsWith('Z') ? [] : { id: Number(id), parent: Number(parent), command: command.join(' ') };
  });
}

function startedBy(id: number, all = runningProcesses()): Running[] {
  return all.filter(({ parent }) => parent === id).flatMap(child => [child, ...startedBy(child.id, all)]);
}

async function closeWindow(data: string) {
  const [port] = readFileSync(join(data, 'demo/people/first/Chromium/DevToolsActivePort'), 'utf8').split('\n');
  const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`, { noDefaults: true });
  const pages = browser.contexts().flatMap(context => context.pages());
  await pages.find(page => page.url().startsWith('http'))?.close();
}

test.concurrent.for<[ending: string, end: (npm: number, data: string) => unknown]>([
  ['Closing the window', (_npm, data) => closeWindow(data)],
  ['Ctrl+C', npm => process.kill(-npm, 'SIGINT')],
  ['SIGTERM to npm', npm => process.kill(npm, 'SIGTERM')],
  ['SIGKILL to npm', npm => process.kill(npm, 'SIGKILL')],
])('%s leaves no process of `npm start` behind', { timeout: 60_000 }, async ([, end], { expect }) => {
  const data = mkdtempSync(join(tmpdir(), 'start-'));
  const npm = spawn('npm', ['start', '--', '--data', data], { detached: true, stdio: 'ignore' }).pid!;
  let started: Running[] = [];
  const left = () => runningProcesses().filter(({ id }) => started.some(process => process.id === id));
  try {
    await vi.waitFor(
      () => {
        started = startedBy(npm);
        expect(started.some(({ command }) => command.includes('--type=renderer'))).toBe(true);
      },
      { timeout: 40_000 },
    );
    await end(npm, data);
    await expect.poll(left, { timeout: 10_000 }).toEqual([]);
  } finally {
    for (const { id } of left()) process.kill(id, 'SIGKILL');
    rmSync(data, { recursive: true });
  }
});
