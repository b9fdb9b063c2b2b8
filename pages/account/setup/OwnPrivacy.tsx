/*
 * Shows the signed-in person's four privacy choices once the server has confirmed them. The outer
 * component loads through confirmPrivacy and shows a skeleton, the choices, or an error card with
 * a retry. The choices take their stored values from useReach. Picking an option starts a
 * service's update; store waits for it and reports a failure, and store's own promise goes on to
 * useChoices, whose answer is the value on display.
 */
import { useState } from 'react';
import { useChoices } from '#core/loading/useChoices.ts';
import { useFailure } from '#core/loading/useFailure.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { directMessagePrivacyService } from '#people/privacy/directMessagePrivacyService.ts';
import { profilePrivacyService } from '#people/privacy/profilePrivacyService.ts';
import { userSafetyCenterService } from '#people/privacy/userSafetyCenterService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import type { Option } from '#ui/choices/option.ts';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Heard } from '#ui/controls/Heard.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { confirmPrivacy } from './confirmPrivacy.ts';
import { useReach } from './useReach.ts';
import './OwnPrivacy.css';

/** The choices of the account. Each is stored at once, and counts on all devices. */
export function OwnPrivacy() {
  const shell = useShell();
  // confirmPrivacy asks three services at once and gives back the first failure it finds, so a
  // single one that fails puts the error card in place of all four choices.
  const known = useLoaded(shell.userId, () => confirmPrivacy(shell));
  const { t } = useTranslation('firstLaunch');
  // Stands above the early returns with the other hooks, since React needs the same hooks in the
  // same order on each render.
  useFailure(known);
  if (known.state === 'waiting') return <Waiting />;
  // Choices is mounted only from here, so useReach isn't read for it before the confirmation has
  // succeeded.
  if (known.state === 'there') return <Choices />;
  return <ErrorStateCard title={t('privacy.loadFailed')} retryLabel={t('privacy.retry')} onRetry={known.reload} />;
}

/**
 * The skeleton has four rows, as many as there are choices to come.
 */
function Waiting() {
  const { t } = useTranslation('firstLaunch');
  return (
    <div role="status" aria-busy="true">
      <Heard>{t('privacy.loading')}</Heard>
      <Skeleton rows={4} />
    </div>
  );
}

function Choices() {
  const { t } = useTranslation('firstLaunch');
  const { use } = useShell();
  const explain = useCoreSocialError();
  const reach = useReach();
  // One flag for all four choices. It only drives the spoken line at the end and isn't handed to
  // the choices, so it doesn't lock them while something is being stored.
  const [isBusy, setBusy] = useState(false);
  // Two choices share this service: visibility and online status. Each sends updateOwn just the
  // field it changes.
  const profile = use(profilePrivacyService);

  // Takes a promise that is already under way: the caller has started the update before the flag
  // is set. It resolves after a refused update too, because the failure is told by a toast here
  // and not passed on to Choice.
  async function store(change: Promise<ServiceResult>) {
    setBusy(true);
    const answer = await change;
    setBusy(false);
    // Many are a step further by now, and would believe that only those they have chosen can reach them.
    if (answer.ok) return;
    pushToast(explain(answer.error, false, undefined, t('privacy.updateFailed')), 'error', t('privacy.eyebrow'));
  }
  // The first option of each list must stay the most open one, because Choice adds the general
  // hint to whichever stands first. Online status is stored as a boolean but chosen as text: true
  // is shown as 'shown', and picking 'hidden' sends showOnlineStatus: false.
  return (
    <>
      <p className="account-setup-note">{`${t('privacy.accountOwned')} ${t('privacy.existingKept')}`}</p>
      <Choice
        label={t('privacy.friendRequests.label')}
        hint={t('privacy.friendRequests.hint')}
        value={reach.requests}
        onChange={audience => store(use(userSafetyCenterService).updateFriendRequestPrivacy(audience))}
        options={[
          {
            value: 'everyone',
            label: t('privacy.friendRequests.everyone'),
            hint: t('privacy.friendRequests.everyoneHint'),
          },
          {
            value: 'community_members',
            label: t('privacy.friendRequests.communityMembers'),
            hint: t('privacy.friendRequests.communityMembersHint'),
          },
          {
            value: 'friends_of_friends',
            label: t('privacy.friendRequests.friendsOfFriends'),
            hint: t('privacy.friendRequests.friendsOfFriendsHint'),
          },
          { value: 'nobody', label: t('privacy.friendRequests.nobody'), hint: t('privacy.friendRequests.nobodyHint') },
        ]}
      />
      <Choice
        label={t('privacy.dm.label')}
        hint={t('privacy.dm.hint')}
        value={reach.messages}
        onChange={audience => store(use(directMessagePrivacyService).updatePrivacy(audience))}
        options={[
          { value: 'everyone', label: t('privacy.dm.everyone'), hint: t('privacy.dm.everyoneHint') },
          { value: 'friends', label: t('privacy.dm.friends'), hint: t('privacy.dm.friendsHint') },
          { value: 'no_one', label: t('privacy.dm.noOne'), hint: t('privacy.dm.noOneHint') },
        ]}
      />
      <Choice
        label={t('privacy.profile.label')}
        hint={t('privacy.profile.hint')}
        value={reach.profile}
        onChange={visibility => store(profile.updateOwn({ visibility }))}
        options={[
          { value: 'everyone', label: t('privacy.profile.everyone'), hint: t('privacy.profile.everyoneHint') },
          {
            value: 'shared_communities',
            label: t('privacy.profile.sharedCommunities'),
            hint: t('privacy.profile.sharedCommunitiesHint'),
          },
          { value: 'friends', label: t('privacy.profile.friends'), hint: t('privacy.profile.friendsHint') },
        ]}
      />
      <Choice
        label={t('privacy.presence.label')}
        hint={t('privacy.presence.hint')}
        value={reach.isOnlineShown ? 'shown' : 'hidden'}
        onChange={presence => store(profile.updateOwn({ showOnlineStatus: presence === 'shown' }))}
        options={[
          { value: 'shown', label: t('privacy.presence.show'), hint: t('privacy.presence.showHint') },
          { value: 'hidden', label: t('privacy.presence.hide'), hint: t('privacy.presence.hideHint') },
        ]}
      />
      <Heard live>{isBusy && t('privacy.saving')}</Heard>
    </>
  );
}

/**
 * Value ties the stored value, the handler and the options to one set of strings, so an option
 * that the service's type doesn't know won't compile.
 */
interface ChoiceProps<Value extends string> {
  label: string;
  /** Counts while the first option is chosen, which is the most open one. */
  hint: string;
  value: Value;
  /**
   * The promise lasts as long as the storing does; Choice hands it to useChoices together with the
   * picked value.
   */
  onChange(value: Value): Promise<void>;
  options: readonly Option<Value>[];
}

/**
 * The stored value is renamed and kept out of the rest, so that spreading the remaining props
 * passes only label and options to Segmented.
 */
function Choice<Value extends string>({ hint, value: stored, onChange, ...choice }: ChoiceProps<Value>) {
  const choices = useChoices<Value>();
  // The label is heading and key in one: show and choose must be given the same one to speak of
  // the same choice.
  const value = choices.show(choice.label, stored);
  // Looked up by the value on display, so the text below follows the control. For direct messages,
  // 'everyone' is the first option and gives its own hint plus the general one, while 'friends'
  // gives only its own. A value that matches no option leaves chosen undefined, and the paragraph
  // is empty.
  const chosen = choice.options.find(option => option.value === value);
  return (
    <section>
      <GroupHeading>{choice.label}</GroupHeading>
      <Segmented
        fill
        className="account-privacy-choice"
        {...choice}
        value={value}
        onChange={next => void choices.choose(choice.label, next, onChange(next))}
      />
      <p className="account-privacy-meaning">
        {[chosen?.hint, chosen === choice.options[0] && hint].filter(Boolean).join(' ')}
      </p>
    </section>
  );
}
