import { type FormEvent, useId, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { friendService } from '#shell/people/friendService.ts';
import { Chip } from '#ui/choices/Chip.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { inviteCopy } from '../inviteCopy.ts';
import { type NewSecretInvite, secretInviteService } from '../secretInviteService.ts';
import { NewLink } from './NewLink.tsx';
import { RevokeInvite } from './RevokeInvite.tsx';
import { describeSecretInvite, SecretInviteRow } from './SecretInviteRow.tsx';
import { useInviteRefusal } from './useInviteRefusal.ts';
import { useInvites } from './useInvites.ts';
import './InviteDialog.css';

/** Invites one person into a secret community. */
export function SecretInviteDialog({ community, onClose }: DialogProps & { community: WorkspaceCommunity }) {
  const { t, locale } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const describe = useInviteRefusal();
  const form = useId();
  const friends = useStoreValue(friendService, state => state.friends);
  const { invites, reload } = useInvites(secretInviteService, community.id);
  const [username, setUsername] = useState('');
  const [created, setCreated] = useState<NewSecretInvite>();
  const [revoking, setRevoking] = useState<string>();
  const [isBusy, setBusy] = useState(false);
  const [problem, setProblem] = useState<string>();
  const guests = friends
    .filter(friend => !community.members.some(({ userId }) => userId === friend.userId))
    .slice(0, 5);
  const recent = invites?.ok ? invites.data.filter(({ id }) => id !== created?.id).slice(0, 6) : [];
  const isNamed = username.trim().length >= 2;

  async function create(event: FormEvent) {
    event.preventDefault();
    if (isBusy || !isNamed) return;
    setBusy(true);
    setProblem(undefined);
    const result = await secretInviteService.createInvite(community.id, username);
    setBusy(false);
    if (!result.ok) return setProblem(describe(result.error));
    setCreated(result.data);
    setUsername('');
    reload();
  }
  function finishRevoking() {
    if (revoking === created?.id) setCreated(undefined);
    reload();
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
        <Button key="create" kind="primary" type="submit" form={form} busy={isBusy} disabled={!isNamed}>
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
          key={created.id}
          code={created.code}
          facts={`@${created.recipientUsername} · ${describeSecretInvite(created, locale)}`}
          hint={t('privateInvite.hash')}
          onProblem={setProblem}
          onRevoke={() => setRevoking(created.id)}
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
      {recent.length > 0 && (
        <section className="communities-invite-recent">
          <h3>{t('privateInvite.recent')}</h3>
          {recent.map(invite => (
            <SecretInviteRow key={invite.id} invite={invite} onRevoke={setRevoking} />
          ))}
        </section>
      )}
      <RevokeInvite
        service={secretInviteService}
        inviteId={revoking}
        onClose={() => setRevoking(undefined)}
        onRevoked={finishRevoking}
      />
    </Dialog>
  );
}
