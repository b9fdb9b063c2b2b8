/// <reference lib="webworker" />
import { exportsOf } from '../backend/core/moduleExports.ts';
import type { RealtimeService } from '../backend/core/realtime/realtimeService.ts';
import { answerRequest } from './answerRequest.ts';
import { type KeptSitting, openSitting } from './keptSitting.ts';
import { createLoneRooms, type Sitters } from './loneRooms.ts';
import { openWorld, readWorld } from './openWorld.ts';
import type { Question } from './question.ts';

/** Runs in a worker that all windows of the demo share. */
export function serveWorld(
  exported: readonly Readonly<Record<string, unknown>>[],
  address: string,
  sitters: Sitters,
): void {
  const worker = globalThis as unknown as SharedWorkerGlobalScope;
  const modules = exported.flatMap(exportsOf);
  const pages = new Set<MessagePort>();
  const written = readWorld();
  const rooms = createLoneRooms(address, sitters);
  let sitting: Promise<KeptSitting> | undefined;
  let opening: ReturnType<typeof openWorld> | undefined;

  async function answer(question: Question, port: MessagePort) {
    // The world has outlived its last window, but this isn't the same one that loads again.
    const isLeftOver = question.about === 'sitting' && opening !== undefined && pages.size === 1;
    sitting ??= openSitting(question.about !== 'sitting');
    if (question.about === 'reset' || isLeftOver) {
      await (await sitting).forget();
      for (const page of pages) page.postMessage(null);
      worker.close();
      return;
    }
    // Before the world is opened, as nobody hears anything meanwhile.
    if (question.about === 'sitting') {
      port.postMessage(await (await sitting).takeSeat());
      return;
    }
    opening ??= openWorld(modules, address, written, sitting, rooms.mediaServer);
    const { answer, realtime, filesAreHere } = await opening;
    if (question.about === 'opening') {
      port.postMessage(null);
    } else if (question.about === 'socket') {
      connect(port, realtime);
    } else if (question.about === 'room') {
      rooms.seat(question.room, question, port);
    } else {
      // The first pictures may be asked for before they have arrived.
      if (question.url.startsWith(`${address}/storage/`)) await filesAreHere;
      const [body, init] = await answerRequest(question, answer);
      port.postMessage([body, init], body === null || typeof body === 'string' ? [] : [body]);
    }
  }

  worker.onconnect = ({ ports }) => {
    const page = ports[0]!;
    pages.add(page);
    page.addEventListener('close', () => pages.delete(page));
    page.onmessage = ({ data, ports }: MessageEvent<Question>) => {
      answer(data, ports[0]!).catch(error => console.error('The demo could not answer:', error));
    };
  };
}

function connect(port: MessagePort, realtime: RealtimeService): void {
  const { hear, leave } = realtime.serve({ send: text => port.postMessage(text), end: () => port.close() });
  port.onmessage = ({ data }) => hear(typeof data === 'string' ? data : new Uint8Array(data));
  // Also told when somebody closes the window.
  port.addEventListener('close', leave);
}
