import type { Chromium, ChromiumPage } from '../chromium/Chromium.ts';
import type { DevToolsSession } from '../chromium/DevToolsSession.ts';
import type { Requester } from '../network/RequestGate.ts';
import { defaultSession } from '../network/Session.ts';
import { preloadWorld } from './PageFrames.ts';
import { pageScripts } from './pageScripts.ts';

const attachment = { autoAttach: true, waitForDebuggerOnStart: true, flatten: true };

/** Frames of other sites and workers have sessions of their own. Their requests must not slip past the host. */
function watchChildren(chromium: Chromium, session: DevToolsSession, requester: Requester) {
  session.on('Target.attachedToTarget', ({ sessionId }) => {
    const child = chromium.session(sessionId);
    watchChildren(chromium, child, requester);
    // A worker knows only some of these commands.
    void Promise.allSettled([
      defaultSession.requests.watch(child, requester),
      child.send('Target.setAutoAttach', attachment),
      child.send('Runtime.runIfWaitingForDebugger'),
    ]);
  });
  session.on('Target.detachedFromTarget', ({ sessionId }) => chromium.endSession(sessionId));
}

/** Prepares a page before it loads anything: the preload script, the host's channel, the eye on its requests. */
export async function armPage(
  chromium: Chromium,
  { session }: ChromiumPage,
  requester: Requester,
  preload: string,
  additionalArguments: string[],
) {
  const scripts = await pageScripts(preload, {
    argv: [process.execPath, '--type=renderer', ...additionalArguments],
    env: process.env,
    platform: process.platform,
    versions: process.versions,
  });
  watchChildren(chromium, session, requester);
  await Promise.all([
    session.send('Page.enable'),
    session.send('Runtime.enable'),
    session.send('Inspector.enable'),
    session.send('Log.enable'),
    session.send('Emulation.setUserAgentOverride', { userAgent: chromium.userAgent }),
    session.send('Page.addScriptToEvaluateOnNewDocument', { source: scripts.page }),
    session.send('Page.addScriptToEvaluateOnNewDocument', { source: scripts.isolated, worldName: preloadWorld }),
    defaultSession.requests.watch(session, requester),
    session.send('Target.setAutoAttach', attachment),
    session.send('Runtime.runIfWaitingForDebugger'),
  ]);
}
