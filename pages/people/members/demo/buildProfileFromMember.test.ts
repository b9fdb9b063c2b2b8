import { expect, test } from 'vitest';
import { mockCommunities } from '#core/demo/mockCommunities.ts';
import { demoPeople, demoUserId } from '#core/demo/mockMembers.ts';
import { describeMember } from '../memberProfileLoader.ts';
import { buildProfileFromMember } from './buildProfileFromMember.ts';

const build = (person: keyof typeof demoPeople, changes = {}) => {
  const member = { ...demoPeople[person], ...changes, id: person, avatarSeed: person, roleId: '' };
  const request = { member, viewerUserId: demoUserId, followedUserIds: [] };
  return buildProfileFromMember(request, mockCommunities, describeMember(request));
};

test('people of the demo data have a profile that stays theirs, with what they have said where one may read it', () => {
  const tom = build('tom');
  expect(build('tom')).toEqual(tom);
  expect(tom.activities.map(one => one.type)).toEqual(['mention', 'message_post']);
  expect(tom.stats).toMatchObject({ communities: 2, posts: 2 });
  expect(build('selin').activities.map(one => one.title)).toContain('Joined the desktop conversation');
  expect(build('selin').status).toBe('busy');

  const stranger = build('ines', { userId: 'nobody-here', displayName: 'R & <D>' });
  expect(stranger).toMatchObject({ roles: ['Member'], communityRoles: [], stats: { communities: 0, roles: 1 } });
  expect(decodeURIComponent(stranger.coverUrl ?? '')).toContain('R &amp; &lt;D&gt; profile');
});
