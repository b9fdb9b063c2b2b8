import { type FormEvent, useId, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { NumberInput } from '#ui/fields/NumberInput.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import type { NewCommunityInvite } from '../communityInvite.ts';
import { communityInviteService } from '../communityInviteService.ts';
import { inviteCopy } from '../inviteCopy.ts';
import { describeInvite } from './describeInvite.ts';
import { InviteRow } from './InviteRow.tsx';
import { NewLink } from './NewLink.tsx';
import { RevokeInvite } from './RevokeInvite.tsx';
import { SecretInviteDialog } from './SecretInviteDialog.tsx';
import { useInvites } from './useInvites.ts';
import './InviteDialog.css';

const firstWishes = { maxUses: 10 as number | null, days: 7 as number | null, label: '' };

type InviteDialogProps = DialogProps & { community: WorkspaceCommunity };

/** Nobody finds a secret community by a link that went astray: there, people are invited one by one. */
export const InviteDialog = (props: InviteDialogProps) =>
  props.community.visibility === 'secret' ? <SecretInviteDialog {...props} /> : <InviteLinks {...props} />;

/** Makes a link that lets people into a community, and shows what became of the latest ones. */
function InviteLinks({ community, onClose }: InviteDialogProps) {
  const { t, locale } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const copy = inviteCopy(locale);
  const describe = useCoreSocialError();
  const form = useId();
  const { invites, reload } = useInvites(communityInviteService, community.id);
  const [wishes, setWishes] = useState(firstWishes);
  const [created, setCreated] = useState<NewCommunityInvite>();
  const [revoking, setRevoking] = useState<string>();
  const [isBusy, setBusy] = useState(false);
  const [problem, setProblem] = useState<string>();
  const recent = invites?.ok ? invites.data.filter(({ id }) => id !== created?.id).slice(0, 6) : [];

  async function create(event: FormEvent) {
    event.preventDefault();
    if (isBusy) return;
    setBusy(true);
    setProblem(undefined);
    const result = await communityInviteService.createInvite({ communityId: community.id, ...wishes });
    setBusy(false);
    if (!result.ok) return setProblem(describe(result.error, true));
    setCreated(result.data);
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
          {copy.createAnother}
        </Button>
      ) : (
        // With a key of its own, else the click that brings it back would also submit the form.
        <Button key="create" kind="primary" type="submit" form={form} busy={isBusy}>
          {copy.create}
        </Button>
      )}
    </>
  );
  return (
    <Dialog
      open
      title={t('privateInvite.title', { community: community.name })}
      description={copy.about}
      onClose={onClose}
      actions={actions}
    >
      {created ? (
        <NewLink
          key={created.id}
          code={created.code}
          facts={describeInvite(created, locale)}
          hint={copy.once}
          onProblem={setProblem}
          onRevoke={() => setRevoking(created.id)}
        />
      ) : (
        <form id={form} className="communities-invite-form" onSubmit={create}>
          <Field label={copy.people} hint={copy.anyNumber}>
            <NumberInput
              min={1}
              max={100}
              value={wishes.maxUses}
              onChange={maxUses => setWishes({ ...wishes, maxUses })}
            />
          </Field>
          <Field label={copy.days} hint={copy.anyNumber}>
            <NumberInput min={1} max={30} value={wishes.days} onChange={days => setWishes({ ...wishes, days })} />
          </Field>
          <Field label={copy.label} hint={copy.labelHint}>
            <TextInput maxLength={80} value={wishes.label} onChange={label => setWishes({ ...wishes, label })} />
          </Field>
        </form>
      )}
      {problem && (
        <Notice tone="danger" icon="warning">
          {problem}
        </Notice>
      )}
      {recent.length > 0 && (
        <section className="communities-invite-recent">
          <h3>{copy.recent}</h3>
          {recent.map(invite => (
            <InviteRow key={invite.id} invite={invite} onRevoke={setRevoking} />
          ))}
        </section>
      )}
      <RevokeInvite
        service={communityInviteService}
        inviteId={revoking}
        onClose={() => setRevoking(undefined)}
        onRevoked={finishRevoking}
      />
    </Dialog>
  );
}
