import { EventEmitter } from 'node:events';
import { expect, test } from 'vitest';
import { guardDesktopNavigation } from './navigationGuard.ts';

const ours = 'file:///app/index.html';
const web = 'https://example.org/';
const mainFrame = {};

/** Answers what the guard did about an event, and what it opened outside. */
function guard(name: string, details: object, page = ours) {
  const outside: string[] = [];
  let prevented = false;
  let open: (details: object) => { action: string } = () => ({ action: '' });
  const contents = Object.assign(new EventEmitter(), {
    mainFrame,
    getURL: () => page,
    setWindowOpenHandler: (handler: typeof open) => {
      open = handler;
    },
  });
  guardDesktopNavigation(
    contents as never,
    url => url === ours,
    url => outside.push(url),
  );
  if (name === 'open') prevented = open({ referrer: { url: '' }, ...details }).action === 'deny';
  else contents.emit(name, { isMainFrame: true, ...details, preventDefault: () => (prevented = true) });
  return { prevented, outside };
}

test.each([
  ['a link to a new window', 'open', { url: web }, ours, true, [web]],
  ['a form to a new window', 'open', { url: web, postBody: {} }, ours, true, []],
  ['a second own window', 'open', { url: ours }, ours, true, []],
  ['a new window from elsewhere', 'open', { url: web }, web, true, []],
  ['a reload', 'will-navigate', { url: ours, initiator: mainFrame }, ours, false, []],
  ['a link', 'will-navigate', { url: web, initiator: mainFrame }, ours, true, [web]],
  ['a link that an inner frame follows above itself', 'will-navigate', { url: web, initiator: {} }, ours, true, []],
  ['a redirect away', 'will-redirect', { url: web }, ours, true, []],
  ['a redirect to the document', 'will-redirect', { url: ours }, ours, false, []],
  ['a remote frame', 'will-frame-navigate', { url: web, isMainFrame: false }, ours, true, []],
  ['an inline frame', 'will-frame-navigate', { url: 'about:srcdoc', isMainFrame: false }, ours, false, []],
  ['an embedded page', 'will-attach-webview', {}, ours, true, []],
])('%s', (_, event, details, page, prevented, outside) => {
  expect(guard(event, details, page)).toEqual({ prevented, outside });
});
