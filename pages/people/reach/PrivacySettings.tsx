import { useLoaded } from '#core/loading/useLoaded.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { Shell } from '#shell/kernel/shell.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { type ReadReceipts, readReceiptSharing } from '../privacy/accountPrivacyService.ts';
import { directMessagePrivacyService } from '../privacy/directMessagePrivacyService.ts';
import { profilePrivacyService } from '../privacy/profilePrivacyService.ts';
import { userSafetyCenterService } from '../privacy/userSafetyCenterService.ts';
import { BlockedPeople } from './BlockedPeople.tsx';
import { ProfileVisibility } from './ProfileVisibility.tsx';
import { ReachChoices } from './ReachChoices.tsx';
import { SeenByOthers } from './SeenByOthers.tsx';

/** Who can reach the signed-in person, who sees what of them, and who no longer can. */
export function PrivacySettings() {
  const shell = useShell();
  const privacy = useLoaded(shell.userId, () => readPrivacy(shell));
  return (
    <>
      <WhenLoaded loaded={privacy} skeleton={<Skeleton rows={8} />}>
        {receipts => (
          <>
            <ReachChoices />
            <ProfileVisibility>
              <SeenByOthers receipts={receipts} onChange={next => privacy.update(() => next)} />
            </ProfileVisibility>
          </>
        )}
      </WhenLoaded>
      <BlockedPeople />
    </>
  );
}

/** Nothing is shown that the server hasn't confirmed: what this device remembers may be out of date, or never have held. */
async function readPrivacy({ use }: Shell): Promise<ServiceResult<ReadReceipts>> {
  const [receipts, ...others] = await Promise.all([
    use(readReceiptSharing).read(),
    use(userSafetyCenterService).refreshRemotePrivacy(),
    use(directMessagePrivacyService).getPrivacy(),
    use(profilePrivacyService).confirmOwn(),
  ]);
  return others.find(answer => !answer.ok) ?? receipts;
}
