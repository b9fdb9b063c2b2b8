import { useLoaded } from '#core/loading/useLoaded.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { Shell } from '#shell/kernel/shell.ts';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { findPerson } from '../opening/openProfile.ts';
import { toStranger } from '../records/toStranger.ts';
import { findOwner } from './findOwner.ts';
import { BroadcasterChannelView } from './screen/BroadcasterChannelView.tsx';
import { LoadingProfile, UnavailableProfile } from './screen/ProfileStates.tsx';

/** Where one meets somebody: whoever the place names, else the signed-in person. */
export function ProfileScreen({ member, userId, username, tab }: PlaceOf<'profile'>) {
  const shell = useShell();
  const known = member?.userId ?? userId;
  if (!known && username !== undefined) return <NamedProfile key={username} username={username} tab={tab} />;
  const id = known ?? shell.userId;
  const person = findPerson(shell, id) ?? member ?? toStranger(id, { displayName: '', username: '' });
  return <BroadcasterChannelView key={id} person={person} tab={tab} />;
}

const unreachable = failure('NETWORK', 'Nobody could say whose handle it is.');

/** Undefined for a name that nobody has. */
async function readOwnerId(shell: Shell, username: string): Promise<ServiceResult<string | undefined>> {
  const owner = await findOwner(shell, username);
  if (owner.status === 'unreachable') return unreachable;
  return { ok: true, data: owner.status === 'found' ? owner.userId : undefined };
}

function NamedProfile({ username, tab }: { username: string; tab: string | undefined }) {
  const shell = useShell();
  const owner = useLoaded(username, () => readOwnerId(shell, username));
  return (
    <WhenLoaded loaded={owner} skeleton={<LoadingProfile />}>
      {userId =>
        userId ? (
          <BroadcasterChannelView
            person={findPerson(shell, userId) ?? toStranger(userId, { displayName: '', username })}
            tab={tab}
          />
        ) : (
          <UnavailableProfile />
        )
      }
    </WhenLoaded>
  );
}
