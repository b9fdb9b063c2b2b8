import type { ServiceResult } from '#core/values/serviceResult.ts';
import { directMessagePrivacyService } from '#people/privacy/directMessagePrivacyService.ts';
import { profilePrivacyService } from '#people/privacy/profilePrivacyService.ts';
import { userSafetyCenterService } from '#people/privacy/userSafetyCenterService.ts';
import type { Shell } from '#shell/kernel/shell.ts';

/** What this device remembers may be out of date: nothing is shown that the server hasn't confirmed. */
export async function confirmPrivacy({ use }: Shell): Promise<ServiceResult> {
  const answers: readonly ServiceResult[] = await Promise.all([
    use(userSafetyCenterService).refreshRemotePrivacy(),
    use(directMessagePrivacyService).getPrivacy(),
    use(profilePrivacyService).confirmOwn(),
  ]);
  return answers.find(({ ok }) => !ok) ?? { ok: true, data: true };
}
