import { bridge } from '#core/bridge/bridge.ts';
import type { Feature, Stop } from '#shell/kernel/feature.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { conversation } from './chat/conversation.ts';
import { signedIn } from './frame/signedIn.ts';
import { home } from './home/home.ts';
import { lendAs } from './lending/loan.ts';
import { awaitQuestion } from './lending/words.ts';

export const feature: Feature = {
  name: 'companion',
  adds: [
    lendAs(signedIn, async () => (await import('./mainWindow/lendSignedIn.ts')).lendSignedIn),
    lendAs(home, async () => (await import('./home/lendHome.ts')).lendHome),
    lendAs(conversation, async () => (await import('./chat/lendConversation.ts')).lendConversation),
  ],
  start: awaitSmallWindows,
};

/** Without small windows, nothing of this loads. */
function awaitSmallWindows(shell: Shell): Stop | undefined {
  if (!bridge()?.companion) return undefined;
  let stop = awaitQuestion(async () => {
    const { serveSmallWindows } = await import('./mainWindow/serveSmallWindows.ts');
    if (!shell.hasEnded) stop = serveSmallWindows(shell);
  });
  return () => stop();
}
