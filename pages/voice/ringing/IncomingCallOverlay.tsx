import { type KeyboardEvent, useRef, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { GroupFace } from '#direct/groups/GroupFace.tsx';
import { groupConversations } from '#direct/groups/groupConversations.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { DialogFrame } from '#ui/layers/DialogFrame.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { callInvitations, type IncomingCallInvitation, type OutgoingCallInvitation } from './callInvitations.ts';
import { callOverlayCopy } from './callOverlayCopy.ts';
import { callPresentation } from './callPresentation.ts';
import { describeRoom } from './describeRoom.ts';
import { outgoingCallOverlayModel } from './outgoingCallOverlayModel.ts';
import './IncomingCallOverlay.css';

/** Calls lie over the whole window. */
export function IncomingCallOverlay() {
  const { incoming, outgoing } = useStoreValue(useShell().use(callPresentation));
  return (
    <>
      {incoming && <IncomingCard key={incoming.inviteId} call={incoming} />}
      {outgoing && <OutgoingBar call={outgoing} />}
    </>
  );
}

type Answer = 'accept' | 'decline' | 'message';

/** Whoever is just writing something presses keys that were never meant for a call. */
const keysRest = 800;

function IncomingCard({ call: { caller, room } }: { call: IncomingCallInvitation }) {
  const { t, locale } = useTranslation('notifications');
  const { respond } = useShell().use(callPresentation);
  const copy = callOverlayCopy(locale);
  const restsFrom = useRef(performance.now());
  const isTooEarly = () => performance.now() - restsFrom.current < keysRest;
  const [given, setGiven] = useState<Answer>();
  const isVideo = room.kind !== 'community' && room.callType === 'video';
  const subtitle = describeRoom(room, isVideo ? copy.incomingVideo : copy.incoming);

  function holdKeys(event: KeyboardEvent) {
    // Letters answer no call: whoever presses them still looks at what they write.
    if (event.key.length === 1 && event.key !== ' ') restsFrom.current = performance.now();
    if (event.repeat || isTooEarly()) event.preventDefault();
  }
  async function answer(next: Answer) {
    setGiven(next);
    await respond(next);
    setGiven(undefined);
  }
  return (
    <DialogFrame
      open
      label={`${subtitle} · ${caller.name}`}
      className="voice-call"
      onClose={() => {
        if (!isTooEarly()) void answer('decline');
      }}
    >
      <MemberAvatar userId={caller.id} displayName={caller.name} avatarUrl={caller.avatarUrl} size={84} imageAlt="" />
      <p>{subtitle}</p>
      <h2>{caller.name}</h2>
      <fieldset aria-label={copy.incomingActions} onKeyDown={holdKeys}>
        <Button
          kind="danger"
          size="l"
          icon="phoneOff"
          busy={given === 'decline'}
          onClick={() => void answer('decline')}
        >
          {t('desktop.decline')}
        </Button>
        <Button
          kind="primary"
          size="l"
          icon={isVideo ? 'camera' : 'phone'}
          data-dialog-initial-focus
          busy={given === 'accept'}
          onClick={() => void answer('accept')}
        >
          {copy.answer}
        </Button>
        <Button kind="quiet" busy={given === 'message'} onClick={() => void answer('message')}>
          {copy.messageInstead}
        </Button>
      </fieldset>
    </DialogFrame>
  );
}

function OutgoingBar({ call }: { call: OutgoingCallInvitation }) {
  const { t, locale } = useTranslation('voice');
  const { t: tCommon } = useTranslation('common');
  const invitations = useShell().use(callInvitations);
  const group = useShellValue(
    ({ use }) => use(groupConversations),
    ({ groups }) => groups?.find(({ id }) => id === call.target.id),
  );
  const copy = callOverlayCopy(locale);
  const [isCancelling, setCancelling] = useState(false);
  const { status, name, secondary } = outgoingCallOverlayModel(call, copy, t('connectedMeeting.connected'));
  async function cancel() {
    setCancelling(true);
    await invitations?.cancel();
    setCancelling(false);
  }
  return (
    <section role="status" aria-label={`${status}: ${name}`} className="voice-calling" data-status={call.status}>
      {group ? (
        <GroupFace name={name} photoPath={group.photoPath} people={group.memberPreview} size={42} />
      ) : (
        <MemberAvatar
          userId={call.target.id}
          displayName={name}
          avatarUrl={call.target.avatarUrl}
          size={42}
          imageAlt=""
        />
      )}
      <div>
        <small>{status}</small>
        <strong>{name}</strong>
        <span>{secondary}</span>
      </div>
      {call.status === 'ringing' ? (
        <Button busy={isCancelling} onClick={() => void cancel()}>
          {tCommon('action.cancel')}
        </Button>
      ) : (
        <Button aria-label={copy.dismissCall} onClick={() => invitations?.dismissOutgoing()}>
          {tCommon('action.dismiss')}
        </Button>
      )}
    </section>
  );
}
