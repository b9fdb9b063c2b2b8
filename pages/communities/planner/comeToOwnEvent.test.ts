import { expect, test } from 'vitest';
import type { CommunityEvent } from '../events/communityEvent.ts';
import { publishDraft } from './comeToOwnEvent.ts';

test('a draft that has waited until its time was over is not published as if somebody could still come', async () => {
  const draft = { id: 'dinner', title: 'Dinner', startsAt: '2026-01-01T18:00:00Z' } as CommunityEvent;
  expect(await publishDraft(draft, 'ada')).toMatchObject({ ok: false, error: { code: 'EVENT_START_PAST' } });
});
