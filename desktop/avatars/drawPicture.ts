import { extname } from 'node:path';
import { MessageChannel, Worker } from 'node:worker_threads';
import type { Picture } from './pictureThread.ts';

/** Loading the picture library takes 100 ms, in which the host would hear nobody. So it has a thread of its own. */
let thread: Worker | undefined;

/** Answers a PNG. */
export function drawPicture(picture: Picture): Promise<Buffer> {
  thread ??= startThread();
  const { port1: answer, port2: reply } = new MessageChannel();
  thread.postMessage({ picture, reply }, [reply]);
  return new Promise((resolve, reject) => {
    answer.once('message', drawn => (drawn instanceof Error ? reject(drawn) : resolve(Buffer.from(drawn))));
    answer.once('close', () => reject(new Error('AVATAR_THREAD_ENDED')));
  });
}

function startThread(): Worker {
  // The script lies beside this one, in the source as in the build.
  const script = new URL(`./pictureThread${extname(import.meta.url)}`, import.meta.url);
  const started = new Worker(script, { execArgv: [] });
  started.on('error', error => {
    console.warn("Callers' pictures wait for the next call:", error);
    thread = undefined;
  });
  started.unref();
  return started;
}
