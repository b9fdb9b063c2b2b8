import { useState } from 'react';
import { PersonalDataNotice } from '#account/legal/PersonalDataNotice.tsx';
import { toPlainWords } from '#core/identifiers/fitWords.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { friendService } from '#people/relations/friendService.ts';
import { PeopleSearchResults } from '#people/search/PeopleSearchResults.tsx';
import { usePersonActions } from '#people/search/usePersonActions.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Chip } from '#ui/choices/Chip.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { managementPanel } from '../../menus/menuServices.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { getCommunityAccess, hasCommunityPermission } from '../../rules/communityPermissions.ts';
import { secretCommunityService } from '../secretCommunityService.ts';
import { InviteMaker } from './InviteMaker.tsx';
import { describeSecretInvite, SecretInviteRow } from './SecretInviteRow.tsx';
import { useGuests } from './useGuests.ts';

/** Invites one person into a secret community. */
export function PrivateInvitePanel({ community, onClose }: DialogProps & { community: WorkspaceCommunity }) {
  const { t, locale } = useTranslation('community');
  const { dialogs, use, userId } = useShell();
  const actions = usePersonActions();
  const [username, setUsername] = useState('');
  const [chosen, setChosen] = useState('');
  const absent = useGuests(community);
  const friends = useStoreValue(use(friendService), state => state.friends);
  const typed = username.trim().replace(/^@/, '').toLowerCase();
  const isExact = /^\s*@/.test(username) || username === chosen || friends.some(friend => friend.username === typed);
  /**
   * Whoever types a friend's first name hardly means the stranger who bears it as a username, unless they write it as one.
   * They may not know that their friend is in already.
   */
  const namesakes = isExact
    ? []
    : friends.filter(friend => toPlainWords(friend.displayName).split(' ').includes(typed));
  const guests = (namesakes.length ? namesakes : absent).slice(0, 5);
  const management = hasCommunityPermission(getCommunityAccess(userId, community), 'manageCommunity')
    ? use(managementPanel)
    : null;

  function choose(person: string) {
    setChosen(person);
    setUsername(person);
  }
  async function create() {
    const result = await secretCommunityService.createInvite(community.id, username);
    if (result.ok) choose('');
    return result;
  }
  return (
    <InviteMaker
      community={community}
      service={secretCommunityService}
      texts={{
        about: t('privateInvite.contract'),
        create: t('privateInvite.send'),
        recent: t('privateInvite.recent'),
        once: `${t('privateInvite.hash')} ${t('privateInvite.notified')}`,
      }}
      isReady={username.trim().length >= 2 && !namesakes.length}
      create={create}
      describe={invite => `@${invite.recipientUsername} · ${describeSecretInvite(invite, locale)}`}
      drawRow={(invite, onRevoke) => <SecretInviteRow key={invite.id} invite={invite} onRevoke={onRevoke} />}
      onClose={onClose}
    >
      <Field label={t('privateInvite.recipient')}>
        <TextInput
          value={username}
          onChange={setUsername}
          placeholder={t('privateInvite.username')}
          autoComplete="off"
          spellCheck={false}
          start="@"
        />
      </Field>
      <PeopleSearchResults
        query={username === chosen ? '' : username}
        onSelectPerson={person => choose(person.username)}
        {...actions}
      />
      {guests.length > 0 && (
        <div className="communities-invite-friends">
          {guests.map(friend => (
            <Chip key={friend.userId} pressed={friend.username === username} onClick={() => choose(friend.username)}>
              {friend.displayName}
            </Chip>
          ))}
        </div>
      )}
      {management && (
        <Notice
          icon="link"
          action={{
            label: t('privateInvite.changeVisibility'),
            onSelect() {
              onClose();
              dialogs.open(management, { communityId: community.id, section: 'community-settings', part: 'access' });
            },
          }}
        >
          {t('privateInvite.oneForAll')}
        </Notice>
      )}
      <PersonalDataNotice context="profile" />
    </InviteMaker>
  );
}
