import { execFile } from 'node:child_process';
import { isAbsolute, join } from 'node:path';
import { promisify } from 'node:util';

const run = promisify(execFile);

interface Limits {
  /** In milliseconds. */
  timeout: number;
  /** In bytes. */
  longestOutput: number;
}

/**
 * Runs a script unseen in Windows PowerShell and answers what it printed. Fails when the script does, or goes beyond a
 * limit. What isn't known beforehand reaches a script through its environment, never as a part of its text.
 */
export async function runPowerShell(
  script: string,
  { timeout, longestOutput }: Limits,
  environment: Record<string, string> = {},
): Promise<string> {
  const { stdout } = await run(
    findPowerShell(),
    ['-NoProfile', '-NonInteractive', '-ExecutionPolicy', 'Bypass', '-Command', `${inUtf8}\n${script}`],
    {
      windowsHide: true,
      // With Node's own limit, a script that ends in that very moment would have printed nothing.
      signal: AbortSignal.timeout(timeout),
      maxBuffer: longestOutput,
      // A newer PowerShell that started the application would hand down modules that this one can't load.
      env: { ...process.env, ...environment, PSModulePath: undefined },
    },
  );
  return stdout.trim();
}

const inUtf8 = '[Console]::OutputEncoding = [Text.Encoding]::UTF8';

/** By its bare name, Windows would also find a program that somebody put into the working folder. */
function findPowerShell(): string {
  const { SystemRoot = '' } = process.env;
  if (!isAbsolute(SystemRoot)) throw new Error('Windows does not say where it is.');
  return join(SystemRoot, 'System32', 'WindowsPowerShell', 'v1.0', 'powershell.exe');
}
