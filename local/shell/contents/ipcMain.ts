/*
 * Keeps one handler for each channel and answers a page's calls with it: handle fills the map, and
 * answerInvoke looks the channel up there.
 */
import type { IpcMain, IpcMainInvokeEvent } from 'electron';
import { nameGaps } from '../namedGaps.ts';

type Handler = (event: IpcMainInvokeEvent, ...parameters: never[]) => unknown;

const handlers = new Map<string, Handler>();

export const ipcMain = nameGaps('ipcMain', {
  handle(channel: string, handler: Handler) {
    if (handlers.has(channel)) throw new Error(`Attempted to register a second handler for '${channel}'`);
    handlers.set(channel, handler);
  },
} satisfies Partial<IpcMain>);

/**
 * Being async, this turns both a missing handler and a handler that throws into a rejected
 * promise, so a caller has one kind of failure to deal with.
 */
export async function answerInvoke(event: object, channel: string, parameters: unknown[]): Promise<unknown> {
  const handler = handlers.get(channel);
  if (!handler) throw new Error(`No handler registered for '${channel}'`);
  return handler(event as IpcMainInvokeEvent, ...(parameters as never[]));
}
