import type { ChildProcess } from 'node:child_process';
import type { Desktop } from './desktop.ts';

interface Question {
  id: number;
  action: keyof Desktop;
  parameters: unknown[];
}

interface Answer {
  id: number;
  result?: unknown;
  error?: string;
}

type Remote = {
  [Action in Exclude<keyof Desktop, 'evaluate'>]: (
    ...parameters: Parameters<Desktop[Action]>
  ) => Promise<Awaited<ReturnType<Desktop[Action]>>>;
};

export interface RemoteDesktop extends Remote {
  /** Runs a function in the host. It sees nothing of the test around it but its parameters. */
  evaluate<Result, Parameters extends unknown[]>(
    code: (electron: typeof Electron, ...parameters: Parameters) => Result,
    ...parameters: Parameters
  ): Promise<Awaited<Result>>;
}

/** The host's end of the channel between a test and the desktop around its application. */
export function answerTests(desktop: Desktop) {
  process.on('message', async ({ id, action, parameters }: Question) => {
    const answer: Answer = { id };
    try {
      answer.result = await (desktop[action] as (...parameters: unknown[]) => unknown)(...parameters);
    } catch (error) {
      answer.error = String(error);
    }
    process.send?.(answer);
  });
}

/** The test's end. */
export function connectDesktop(host: ChildProcess): RemoteDesktop {
  const waiting = new Map<number, { resolve(result: unknown): void; reject(error: Error): void }>();
  let asked = 0;
  host.on('message', ({ id, result, error }: Answer) => {
    const question = waiting.get(id);
    waiting.delete(id);
    if (error === undefined) question?.resolve(result);
    else question?.reject(new Error(error));
  });
  host.once('exit', (code, signal) => {
    for (const { reject } of waiting.values()) reject(new Error(`The application has ended: ${signal ?? code}.`));
  });
  const ask = (action: keyof Desktop, ...parameters: unknown[]) =>
    new Promise((resolve, reject) => {
      const id = ++asked;
      waiting.set(id, { resolve, reject });
      const sent = parameters.map(each => (typeof each === 'function' ? String(each) : each));
      host.send({ id, action, parameters: sent }, error => error && reject(error));
    });
  return new Proxy({} as RemoteDesktop, {
    get: (_target, action) =>
      action === 'then' ? undefined : (...parameters: unknown[]) => ask(action as keyof Desktop, ...parameters),
  });
}
