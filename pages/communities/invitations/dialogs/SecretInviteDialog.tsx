import { type FormEvent, useEffect, useId, useState } from 'react';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { friendService } from '#shell/people/friendService.ts';
import { Chip } from '#ui/choices/Chip.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { inviteCopy } from '../inviteCopy.ts';
import { type NewSecretInvite, type SecretInvite, secretInviteService } from '../secretInviteService.ts';
import { NewLink } from './NewLink.tsx';
import { useInviteRefusal } from './useInviteRefusal.ts';
import './InviteDialog.css';

/** Invites one person into a secret community. */
export function SecretInviteDialog({ community, onClose }: DialogProps & { community: WorkspaceCommunity }) {
  const { t, locale } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const describe = useInviteRefusal();
  const form = useId();
  const friends = useStoreValue(friendService, state => state.friends);
  const [username, setUsername] = useState('');
  const [created, setCreated] = useState<NewSecretInvite>();
  const [invites, setInvites] = useState<readonly SecretInvite[]>([]);
  const [isBusy, setBusy] = useState(false);
  const [problem, setProblem] = useState<string>();
  const guests = friends
    .filter(friend => !community.members.some(({ userId }) => userId === friend.userId))
    .slice(0, 5);

  const earlier = invites.filter(({ id }) => id !== created?.id).slice(0, 6);

  const { id: communityId } = community;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new invitation reads anew
  useEffect(() => {
    let isOver = false;
    void secretInviteService.listInvites(communityId).then(result => {
      if (!isOver && result.ok) setInvites(result.data);
    });
    return () => {
      isOver = true;
    };
  }, [communityId, created]);

  async function run<Data>(work: Promise<ServiceResult<Data>>, finish: (data: Data) => void) {
    setBusy(true);
    setProblem(undefined);
    const result = await work;
    setBusy(false);
    if (result.ok) finish(result.data);
    else setProblem(describe(result.error));
  }
  function create(event: FormEvent) {
    event.preventDefault();
    if (isBusy || username.trim().length < 2) return;
    void run(secretInviteService.createInvite(communityId, username), setCreated);
  }
  const revoke = (id: string) =>
    void run(secretInviteService.revokeInvite(id), () => {
      const revokedAt = new Date().toISOString();
      setInvites(invites.map(invite => (invite.id === id ? { ...invite, revokedAt } : invite)));
      if (created?.id === id) setCreated(undefined);
    });

  function describeState({ acceptedAt, revokedAt, expiresAt }: SecretInvite): string {
    if (acceptedAt) return t('privateInvite.accepted');
    if (revokedAt) return t('privateInvite.revoked');
    if (Date.parse(expiresAt) <= Date.now()) return t('privateInvite.expired');
    return t('privateInvite.activeUntil', { time: dateTimeService.formatEventTime(expiresAt) });
  }
  const actions = (
    <>
      <Button onClick={onClose}>{tCommon('action.close')}</Button>
      {created ? (
        <Button key="again" onClick={() => setCreated(undefined)}>
          {inviteCopy(locale).createAnother}
        </Button>
      ) : (
        // With a key of its own, else the click that brings it back would also submit the form.
        <Button
          key="create"
          kind="primary"
          type="submit"
          form={form}
          busy={isBusy}
          disabled={username.trim().length < 2}
        >
          {t('privateInvite.send')}
        </Button>
      )}
    </>
  );
  return (
    <Dialog
      open
      title={t('privateInvite.title', { community: community.name })}
      description={t('privateInvite.contract')}
      onClose={onClose}
      actions={actions}
    >
      {created ? (
        <NewLink
          code={created.code}
          facts={`@${created.recipientUsername} · ${describeState(created)}`}
          hint={t('privateInvite.hash')}
          onProblem={setProblem}
          onRevoke={() => revoke(created.id)}
        />
      ) : (
        <form id={form} className="communities-invite-form" onSubmit={create}>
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
          {guests.length > 0 && (
            <div className="communities-invite-friends">
              {guests.map(friend => (
                <Chip
                  key={friend.userId}
                  pressed={friend.username === username}
                  onClick={() => setUsername(friend.username)}
                >
                  {friend.displayName}
                </Chip>
              ))}
            </div>
          )}
        </form>
      )}
      {problem && (
        <Notice tone="danger" icon="warning">
          {problem}
        </Notice>
      )}
      {earlier.length > 0 && (
        <section className="communities-invite-recent">
          <h3>{t('privateInvite.recent')}</h3>
          {earlier.map(invite => (
            <ListRow
              key={invite.id}
              start={<Icon name="user" size={18} />}
              title={`@${invite.recipientUsername}`}
              detail={describeState(invite)}
              end={
                !invite.acceptedAt &&
                !invite.revokedAt && (
                  <IconButton
                    icon="trash"
                    size="s"
                    label={`${t('privateInvite.revoke')}: @${invite.recipientUsername}`}
                    onClick={() => revoke(invite.id)}
                  />
                )
              }
            />
          ))}
        </section>
      )}
    </Dialog>
  );
}
