import type { EventEmitter } from 'node:events';
import type { DevToolsSession } from '../chromium/DevToolsSession.ts';

const levels: Record<string, string> = { error: 'error', warning: 'warning', debug: 'debug', verbose: 'debug' };

/** Tells what the page says in its console, and what the engine says there about the page. */
export function followConsole(session: DevToolsSession, contents: EventEmitter) {
  const tell = (type: string, message: string) =>
    contents.emit('console-message', { level: levels[type] ?? 'info', message });
  session.on('Runtime.consoleAPICalled', ({ type, args }) =>
    tell(type, args.map(({ value, description }) => String(value ?? description)).join(' ')),
  );
  session.on('Runtime.exceptionThrown', ({ exceptionDetails: { exception, text } }) =>
    tell('error', `${text} ${exception?.description ?? ''}`),
  );
  session.on('Log.entryAdded', ({ entry }) => tell(entry.level, entry.text));
}
