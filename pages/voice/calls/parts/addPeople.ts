import type { ServiceResult } from '#core/values/serviceResult.ts';
import { gatherGroup } from '#direct/groups/gatherGroup.ts';
import type { FriendPerson } from '#people/relations/friendState.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { directCalls } from '../directCalls.ts';
import { callIsOver } from './wayIntoGroup.ts';

/** Goes on with more people: the call between two becomes one of the group that has exactly them all. */
export async function addPeople(
  shell: Shell,
  chosen: readonly Pick<FriendPerson, 'userId' | 'displayName'>[],
): Promise<ServiceResult | undefined> {
  const { getSnapshot, continueIn } = shell.use(directCalls);
  const { active } = getSnapshot();
  if (!active) return callIsOver;
  const everybody = [...active.participants, ...chosen];
  const group = await gatherGroup(
    shell,
    everybody.map(({ userId, displayName }) => ({ id: userId, name: displayName })),
  );
  if (!group?.ok || shell.hasEnded) return group;
  const answer = await continueIn(group.data);
  const { view } = shell.navigation.getSnapshot();
  if (answer.ok && view === 'directMessages') void shell.navigation.open({ view, groupId: group.data });
  return answer;
}
