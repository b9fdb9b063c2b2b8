import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { operator_roles } from '#local/backend/modules/operator/operators.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { OverviewNumbers } from './OverviewNumbers.tsx';

const world = openSmallWorld({ signedIn: 'dora' });

test('whoever may know none of the numbers isn’t told that they are missing', async () => {
  renderInShell(<OverviewNumbers turn={0} mayOpen={() => false} openDesk={() => {}} />);
  await screen.findByText('Open tickets');
  world.db(operator_roles).update({ user_id: smallPeople.dora.id }, { role_key: 'program_manager' });
  fireEvent.click(screen.getByRole('button', { name: 'Refresh operations data', hidden: true }));
  await waitFor(() => expect(screen.queryByText('Your workspace at a glance')).toBeNull());
});
