/*
 * Offers two selects: who may write to the person directly, and who may send friend requests. Each
 * shows what its service holds, passes a new choice to that service, and leaves the toast to
 * useReport. PrivacySettings draws them only after both services have answered, so they need no
 * loading state of their own.
 */
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { directMessagePrivacyService } from '../privacy/directMessagePrivacyService.ts';
import { userSafetyCenterService } from '../privacy/userSafetyCenterService.ts';
import { useReport } from './useReport.ts';

/**
 * The first word is the value that the service takes, the second the key of its text. Nobody is
 * "no_one" here but "nobody" in the list below, so the two lists can't stand in for each other.
 */
const writers = [
  ['everyone', 'privacy.option.everyone'],
  ['friends', 'privacy.option.friendsOnly'],
  ['no_one', 'privacy.option.noOne'],
] as const;
/**
 * Options appear in this order, from the widest circle to the narrowest.
 */
const askers = [
  ['everyone', 'privacy.option.everyone'],
  ['community_members', 'privacy.option.communityMembers'],
  ['friends_of_friends', 'privacy.option.friendsOfFriends'],
  ['nobody', 'privacy.option.nobody'],
] as const;

/**
 * Both handlers drop the promise with void: nothing here waits for the outcome, and report has
 * already told the person about a refusal.
 */
export function ReachChoices() {
  const { t } = useSettingsTranslation();
  const { use } = useShell();
  const safety = use(userSafetyCenterService);
  const directMessages = use(directMessagePrivacyService);
  // The subscription draws the select again once the service holds another audience.
  const { whoCanSendFriendRequests } = useStoreValue(safety);
  const report = useReport();

  return (
    <section id="privacy-reach">
      <h3>{t('privacy.reach.title')}</h3>
      <SettingRow
        label={t('privacy.dm.label')}
        hint={t('privacy.dm.hint')}
        control={
          <Select
            aria-label={t('privacy.dm.label')}
            value={directMessages.getLocalPrivacy()}
            options={writers.map(([value, label]) => ({ value, label: t(label) }))}
            onChange={privacy => void report(directMessages.updatePrivacy(privacy), 'toast.dmPrivacyUpdated')}
          />
        }
      />
      <SettingRow
        label={t('privacy.friendRequests.label')}
        hint={t('privacy.friendRequests.hint')}
        control={
          <Select
            aria-label={t('privacy.friendRequests.label')}
            value={whoCanSendFriendRequests}
            options={askers.map(([value, label]) => ({ value, label: t(label) }))}
            onChange={audience =>
              void report(safety.updateFriendRequestPrivacy(audience), 'toast.friendRequestPrivacyUpdated')
            }
          />
        }
      />
    </section>
  );
}
