import { expect, test } from 'vitest';
import { createDeviceStorage } from '#core/storage/sampleStorage.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { createDemoAuditLog } from '../audit/demoAuditLog.ts';
import { createDemoRestrictions } from '../moderation/demoRestrictions.ts';
import { createDemoReports } from './demoReports.ts';

test('in the demo, what people report and moderators decide stands in the log', async () => {
  const log = createDemoAuditLog(createDeviceStorage());
  const reports = createDemoReports(log);
  const report = { communityId: 'sky', targetType: 'user', targetId: 'user-tom', description: '' } as const;
  const submit = () => reports.submitReport({ ...report, reason: 'spam' });
  for (let number = 0; number < 5; number++) expect(await submit()).toMatchObject({ ok: true });
  expect(await submit()).toMatchObject({ error: { code: 'RATE_LIMITED' } });
  const [{ id } = { id: '' }] = dataOf(await reports.listCommunityReports('sky'));
  expect(dataOf(await reports.updateReportStatus(id, 'dismissed', 'A joke'))).toMatchObject({ status: 'dismissed' });
  expect(await reports.updateReportStatus(id, 'reviewed', 'Again')).toMatchObject({ ok: false });

  const restrictions = createDemoRestrictions(log);
  const restrict = (action: 'ban' | 'unban' | 'timeout' | 'kick', minutes?: number) =>
    restrictions.moderateMember({ communityId: 'sky', userId: 'user-tom', action, reason: 'Enough', minutes });
  const list = async () => dataOf(await restrictions.listModerationStates('sky')).map(({ type }) => type);
  for (const action of ['ban', 'ban', 'kick'] as const) await restrict(action);
  await restrict('timeout', -1);
  expect(await list()).toEqual(['ban']);
  await restrict('unban');
  expect(await list()).toEqual([]);
  expect(log.list('sky').map(({ reason }) => reason)).toEqual([
    'unban Tom Ackerley: Enough',
    'timeout Tom Ackerley: Enough',
    'kick Tom Ackerley: Enough',
    'ban Tom Ackerley: Enough',
    'ban Tom Ackerley: Enough',
    'A joke',
  ]);
});
