import { nameGaps } from '../namedGaps.ts';
import type { PageConditions } from './conditions.ts';
import { openLinksAsPopups } from './openLinksAsPopups.ts';
import type { HostMessage, PageMessage } from './pageMessages.ts';
import { createStructuredText } from './structuredText.ts';
import { watchWindow } from './watchWindow.ts';
import { joinWorlds } from './worldBridge.ts';

type Listener = (event: object, ...parameters: unknown[]) => void;
type Preload = (require: (name: string) => object, module: object, exports: object, process: object) => void;

declare const conditions: PageConditions;
declare const preload: Preload;

const { read, write } = createStructuredText(
  bytes => (bytes as Uint8Array & { toBase64(): string }).toBase64(),
  text => (Uint8Array as unknown as { fromBase64(text: string): Uint8Array<ArrayBuffer> }).fromBase64(text),
);
const globals = globalThis as unknown as Record<string, (text: string) => void>;
const toHost = globals[conditions.binding] as (text: string) => void;
const tell = (message: PageMessage) => toHost(write(message));

const listeners = new Map<string, Listener[]>();
const questions = new Map<number, { resolve(result: unknown): void; reject(error: Error): void }>();
let asked = 0;

function ask(
  question:
    | { kind: 'invoke'; channel: string; parameters: unknown[] }
    | { kind: 'permission'; permission: string; details: object },
) {
  return new Promise((resolve, reject) => {
    const id = ++asked;
    tell({ ...question, id });
    questions.set(id, { resolve, reject });
  });
}

/** The host calls this by its name. */
globals.receive = text => {
  const message = read(text) as HostMessage;
  if (message.kind === 'push') {
    for (const listener of [...(listeners.get(message.channel) ?? [])])
      listener({ sender: ipcRenderer, ports: [] }, ...message.parameters);
    return;
  }
  const question = questions.get(message.id);
  questions.delete(message.id);
  if (message.kind === 'result') question?.resolve(message.result);
  else question?.reject(new Error(message.message));
};

const ipcRenderer = nameGaps('ipcRenderer', {
  invoke: (channel: string, ...parameters: unknown[]) => ask({ kind: 'invoke', channel, parameters }),
  on(channel: string, listener: Listener) {
    listeners.set(channel, [...(listeners.get(channel) ?? []), listener]);
    return ipcRenderer;
  },
  removeListener(channel: string, listener: Listener) {
    const left = listeners.get(channel) ?? [];
    const index = left.lastIndexOf(listener);
    listeners.set(channel, left.toSpliced(index, index < 0 ? 0 : 1));
    return ipcRenderer;
  },
});

const node = document.createElement('i');
document.dispatchEvent(new MouseEvent(conditions.token, { relatedTarget: node }));
const { expose } = joinWorlds(node, 'preload', 'page', () => {});
expose(conditions.token, {
  ask: (permission: string, details: object) => ask({ kind: 'permission', permission, details }),
  reportBlob: (url: string, type: string) => tell({ kind: 'blob', url, type }),
  close: () => tell({ kind: 'close' }),
});

openLinksAsPopups();

const isMainFrame = window === top;
if (isMainFrame) {
  const electron = nameGaps('renderer', {
    ipcRenderer,
    contextBridge: nameGaps('contextBridge', { exposeInMainWorld: expose }),
  });
  const require = (name: string) => {
    if (name === 'electron') return electron;
    throw new Error(`module not found: ${name}`);
  };
  const process = nameGaps('process', {
    ...conditions.process,
    type: 'renderer',
    sandboxed: true,
    contextIsolated: true,
    isMainFrame,
  });
  const module = { exports: {} };
  try {
    preload(require, module, module.exports, process);
  } catch (error) {
    console.error('Unable to load preload script:', error);
    tell({ kind: 'preload-error', error: error as Error });
  }
  document.addEventListener('fullscreenchange', () => {
    tell({ kind: 'full-screen', entered: document.fullscreenElement !== null });
  });
  if (conditions.managed) watchWindow(tell);
}
