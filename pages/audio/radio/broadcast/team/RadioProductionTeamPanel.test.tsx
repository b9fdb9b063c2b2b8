import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { createFirstRoles } from '#communities/rules/firstRoles.ts';
import { sampleCommunity, sampleMember } from '#communities/rules/sampleCommunity.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { RadioSessionStatus } from '../../../catalogue/audioRecords.ts';
import { sampleRadioSession } from '../../../catalogue/sampleRadioSession.ts';
import type { Station } from '../../parts/station.ts';
import { RadioProductionTeamPanel } from './RadioProductionTeamPanel.tsx';

const members = [sampleMember('ada', 'owner'), sampleMember('alan', 'radio-host')];
const community = sampleCommunity({ kind: 'radio', roles: createFirstRoles('sky', 'radio'), members });
const station = { community, access: getCommunityAccess('ada', community) } as Station;
const team = { state: 'there', data: [], reload() {}, update() {} } as const;

test.each([
  ['scheduled', true],
  ['ended', false],
] as const)('the team of a broadcast that is %s can grow: %s', (status: RadioSessionStatus, canGrow) => {
  const broadcast = sampleRadioSession({ status, hostUserId: 'ada' });
  renderInShell(<RadioProductionTeamPanel station={station} broadcast={broadcast} team={team} />, [], 'ada');
  expect(screen.queryByRole('button', { name: 'Add to the team' }) !== null).toBe(canGrow);
});
