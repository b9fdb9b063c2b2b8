import { expect, onTestFinished, test, vi } from 'vitest';
import { moderateVoice } from '#communities/menus/menuServices.ts';
import { failure } from '#core/values/serviceResult.ts';
import { createShell } from '#shell/start/createShell.ts';
import { feature } from './moderation.feature.ts';
import { voiceModerationService } from './voiceModerationService.ts';

test('moderators are not offered for a while, and then again, what the backend has said it can’t do', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const refuse = vi.spyOn(voiceModerationService, 'moderate').mockResolvedValue(failure('NOT_OFFERED'));
  const moderate = createShell({ userId: 'ada', features: [feature], report: vi.fn() }).use(moderateVoice)!;
  moderate('ben', 'remove');
  await vi.waitFor(() => expect(moderate.isMissing).toBe(true));
  vi.advanceTimersByTime(60_000);
  expect(moderate.isMissing).toBe(false);
  refuse.mockRestore();
});
