import { readFile } from 'node:fs/promises';
import { dirname, isAbsolute, relative } from 'node:path';
import { net, type Session } from 'electron';
import { rewriteIndexCsp } from '../verification/rewriteIndexCsp.ts';
import { filePathOf } from './trustedDocument.ts';

/**
 * Installed pages are files, and to the engine every file is as much theirs as their own. It would even ask another
 * machine for one, to which Windows offers the person's sign-in. So the host hands out what lies beside the index page and
 * nothing else. The index of a verification run names the only server that the run may reach.
 */
export function serveApplicationFiles(session: Session, index: string, approvedOrigin?: string) {
  session.protocol.handle('file', async ({ url }) => {
    const path = filePathOf(url);
    if (path === null || !isWithin(dirname(index), path)) return new Response('denied', { status: 403 });
    if (path !== index || approvedOrigin === undefined) return net.fetch(url, { bypassCustomProtocolHandlers: true });
    const page = rewriteIndexCsp(await readFile(index, 'utf8'), approvedOrigin);
    if (!page.ok) return new Response('csp', { status: 500 });
    return new Response(page.html, { headers: { 'content-type': 'text/html; charset=utf-8' } });
  });
}

function isWithin(folder: string, path: string): boolean {
  const way = relative(folder, path);
  return !way.startsWith('..') && !isAbsolute(way);
}
