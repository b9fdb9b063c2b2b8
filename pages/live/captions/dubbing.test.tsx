/*
 * Renders the caption panel as a viewer sees it, with a mocked caption service and a voice session
 * reduced to one spied method. Choosing a language in the panel must reach `setLiveDubRoute`, and
 * covering the stream must take the route away without forgetting the choice.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { type VoiceSession, voiceSession } from '#voice/session/voiceSession.ts';
import { LiveCaptionPanel } from './LiveCaptionPanel.tsx';
import { liveCaptionService } from './liveCaptionService.ts';
import type { LiveCaptionStatus } from './liveCaptionStatus.ts';

afterEach(() => vi.restoreAllMocks());

/**
 * An active run with dubbing on offer. The worker, broadcaster and room named here are what the
 * expected route is built from.
 */
const status: LiveCaptionStatus = {
  sessionId: 'stream',
  configured: true,
  roomName: 'stage',
  broadcasterIdentity: 'ben',
  canManage: false,
  policyVersion: '',
  status: 'active',
  captionId: 'run',
  generation: 1,
  workerIdentity: 'worker',
  sourceLanguage: 'tr',
  dubAvailable: true,
  dubTargets: ['de', 'en'],
};

/**
 * Stands in for the page around the panel: the button toggles `overlayHidden`, as an advertisement
 * would.
 */
function Stream() {
  const [isCovered, setCovered] = useState(false);
  return (
    <>
      <button type="button" onClick={() => setCovered(!isCovered)}>
        Ad
      </button>
      <LiveCaptionPanel sessionId="stream" overlayHidden={isCovered} />
    </>
  );
}

test('a viewer hears the broadcaster in another language, but not while an ad covers the stream', async () => {
  vi.spyOn(liveCaptionService, 'request').mockResolvedValue({ ok: true, data: status });
  const setLiveDubRoute = vi.fn();
  // Only the method that the test watches is there, hence the cast.
  const voice = { service: { setLiveDubRoute } } as unknown as VoiceSession;
  const feature: Feature = { name: 'voice', provides: [provide(voiceSession, voice)] };
  renderInShell(<Stream />, [feature]);

  fireEvent.click(await screen.findByRole('combobox', { name: 'Broadcast audio' }));
  const german = await screen.findByRole('option', { name: 'Deutsch · AI dubbing' });
  fireEvent.mouseMove(german);
  fireEvent.pointerDown(german);
  fireEvent.click(german);
  const route = { worker: 'worker', publisher: 'ben', roomName: 'stage', target: 'de' };
  await waitFor(() => expect(setLiveDubRoute).toHaveBeenLastCalledWith(route));
  const ad = screen.getByText('Ad');
  fireEvent.click(ad);
  // Needs no `waitFor`, because `fireEvent` lets React finish its updates and effects before it
  // returns.
  expect(setLiveDubRoute).toHaveBeenLastCalledWith(null);
  fireEvent.click(ad);
  // The same route comes back without a new choice, so the chosen language has to outlast the
  // advertisement.
  expect(setLiveDubRoute).toHaveBeenLastCalledWith(route);
});
