import { fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { sampleMember } from '#communities/rules/sampleCommunity.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { describeMember } from '../members/memberProfileLoader.ts';
import { ProfileCard } from './ProfileCard.tsx';
import type { ProfileDetails } from './useProfileDetails.ts';

const ada = sampleMember('ada');
const profile = describeMember({ member: ada, viewerUserId: 'ada', followedUserIds: [] });

function SlowCard() {
  const [details, setDetails] = useState<ProfileDetails>({});
  return (
    <>
      <ProfileCard member={ada} details={details} />
      <button type="button" onClick={() => setDetails({ profile })}>
        Details arrive
      </button>
    </>
  );
}

test('whoever writes a status goes on writing when the rest of their card arrives', () => {
  renderInShell(<SlowCard />, [], 'ada');
  const field = screen.getByLabelText('Status');
  fireEvent.change(field, { target: { value: 'Baking' } });
  fireEvent.click(screen.getByRole('button', { name: 'Details arrive' }));
  expect(screen.getByLabelText('Status')).toBe(field);
  expect(field).toHaveProperty('value', 'Baking');
});
