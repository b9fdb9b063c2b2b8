import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { directMessagePrivacyService } from '#people/privacy/directMessagePrivacyService.ts';
import { profilePrivacyService } from '#people/privacy/profilePrivacyService.ts';
import { userSafetyCenterService } from '#people/privacy/userSafetyCenterService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import type { Option } from '#ui/choices/option.ts';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { confirmPrivacy } from './confirmPrivacy.ts';
import { useReach } from './useReach.ts';
import './OwnPrivacy.css';

/** The choices of the account. Each is stored at once, and counts on all devices. */
export function OwnPrivacy() {
  const shell = useShell();
  const known = useLoaded(shell.userId, () => confirmPrivacy(shell));
  return (
    <WhenLoaded loaded={known} skeleton={<Skeleton rows={4} />}>
      {() => <Choices />}
    </WhenLoaded>
  );
}

function Choices() {
  const { t } = useTranslation('firstLaunch');
  const { use } = useShell();
  const reach = useReach();
  const [state, setState] = useState<'ready' | 'busy' | 'failed'>('ready');
  const profile = use(profilePrivacyService);

  async function store(change: Promise<ServiceResult>) {
    setState('busy');
    setState((await change).ok ? 'ready' : 'failed');
  }
  const isBusy = state === 'busy';
  return (
    <>
      <Choice
        label={t('privacy.friendRequests.label')}
        disabled={isBusy}
        value={reach.requests}
        onChange={audience => void store(use(userSafetyCenterService).updateFriendRequestPrivacy(audience))}
        options={[
          { value: 'everyone', label: t('privacy.friendRequests.everyone') },
          { value: 'community_members', label: t('privacy.myCommunities') },
          { value: 'friends_of_friends', label: t('privacy.friendRequests.friendsOfFriends') },
          { value: 'nobody', label: t('privacy.friendRequests.nobody') },
        ]}
      />
      <Choice
        label={t('privacy.dm.label')}
        disabled={isBusy}
        value={reach.messages}
        onChange={audience => void store(use(directMessagePrivacyService).updatePrivacy(audience))}
        options={[
          { value: 'everyone', label: t('privacy.dm.everyone') },
          { value: 'friends', label: t('privacy.dm.friends') },
          { value: 'no_one', label: t('privacy.dm.noOne') },
        ]}
      />
      <Choice
        label={t('privacy.profile.label')}
        disabled={isBusy}
        value={reach.profile}
        onChange={visibility => void store(profile.updateOwn({ visibility }))}
        options={[
          { value: 'everyone', label: t('privacy.profile.everyone') },
          { value: 'shared_communities', label: t('privacy.myCommunities') },
          { value: 'friends', label: t('privacy.profile.friends') },
        ]}
      />
      <Choice
        label={t('privacy.presence.label')}
        disabled={isBusy}
        value={reach.isOnlineShown ? 'shown' : 'hidden'}
        onChange={presence => void store(profile.updateOwn({ showOnlineStatus: presence === 'shown' }))}
        options={[
          { value: 'shown', label: t('privacy.presence.show') },
          { value: 'hidden', label: t('privacy.presence.hide') },
        ]}
      />
      <p role="status" className="account-setup-fault">
        {state === 'failed' && t('privacy.updateFailed')}
      </p>
    </>
  );
}

interface ChoiceProps<Value extends string> {
  label: string;
  disabled: boolean;
  value: Value;
  onChange(value: Value): void;
  options: readonly Option<Value>[];
}

const Choice = <Value extends string>(props: ChoiceProps<Value>) => (
  <section>
    <GroupHeading>{props.label}</GroupHeading>
    <Segmented fill className="account-privacy-choice" {...props} />
  </section>
);
