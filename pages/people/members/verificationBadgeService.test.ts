import { expect, test } from 'vitest';
import { createRequestDiscipline } from '#core/backend/requestDiscipline.ts';
import { verification_badges } from '#local/backend/modules/people/badges.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createVerificationBadgeService } from './verificationBadgeService.ts';

const world = openSmallWorld();

test('markers that hold are listed, and a grant without an answer is none', async () => {
  const service = createVerificationBadgeService({ getClient: () => world.ben, requests: createRequestDiscipline() });
  const subject = { subject_type: 'user', subject_id: smallPeople.ada.id };
  const badge = { ...subject, badge_kind: 'engineer', label: 'Engineer' };
  world.db(verification_badges).insert(badge);
  world.db(verification_badges).insert({ ...badge, label: 'Once', revoked_at: '2026-01-01T00:00:00Z' });
  const listed = await service.listForSubject('user', smallPeople.ada.id);
  expect(listed.ok && listed.data).toMatchObject([{ kind: 'engineer', label: 'Engineer', revokedAt: null }]);
  expect(listed.ok && listed.data).toHaveLength(1);

  world.trouble.refuse('rpc/grant_verification_badge', 200, []);
  const grant = { subjectType: 'user', subjectId: 'ada', kind: 'k', label: 'l', scopeNote: '', reason: 'r' };
  expect(await service.grant(grant)).toMatchObject({ error: { code: 'BADGE_GRANT_FAILED' } });
});
