import { useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { RunningTime } from '#ui/media/RunningTime.tsx';
import { hasRoom } from '../rooms/isInRoom.ts';
import { roomControls } from '../rooms/roomControls.ts';
import { useRoomState } from '../rooms/useRoomState.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { callStep } from './callStep.ts';
import { groupCalls } from './groupCalls.ts';
import { isCallOf, ownCall } from './ownCall.ts';
import { CallControls } from './parts/CallControls.tsx';
import { CallQuality } from './parts/CallQuality.tsx';
import './DmCallHeaderControls.css';

const loadDialog = async () => (await import('./parts/AddPeopleDialog.tsx')).AddPeopleDialog;

interface ConversationCallsProps {
  /** Of a conversation between two, or of a group. */
  talkId: string;
  /** Of the other person, or of the group. */
  name: string;
  /** Others are in a call there: one joins them instead of calling. */
  isCalling?: boolean;
  onCall(type: 'voice' | 'video'): Promise<void>;
}

/** In the head of a conversation: the ways to call, or the person's call that goes on there. */
export function DmCallHeaderControls({ talkId, name, isCalling = false, onCall }: ConversationCallsProps) {
  const { use, dialogs, overlays } = useShell();
  const { t } = useTranslation('voice');
  const { t: tMessaging } = useTranslation('messaging');
  const { isReturning } = useRoomState();
  const count = useShellValue(
    ({ use }) => use(voiceSession),
    ({ participants }) => participants.length,
  );
  const call = useStoreValue(use(ownCall));
  const isEntering = useStoreValue(use(callStep))?.is === 'entering';
  const [asked, setAsked] = useState<'voice' | 'video' | 'screen'>();
  if (!call || !isCallOf(call, talkId)) {
    /** Not as a video call: it would show the face of whoever wants to show a screen. */
    async function callWithScreen() {
      await onCall('voice');
      const voice = use(voiceSession).getSnapshot();
      // Where nobody could be called, the person may still be in a room.
      if (hasRoom(voice) && voice.roomContext?.communityId === '') use(roomControls).toggleSharing();
    }
    const way = (type: 'voice' | 'video' | 'screen') => ({
      busy: isEntering && asked === type,
      disabled: isCalling || (isEntering && asked !== type),
      onClick() {
        setAsked(type);
        void (type === 'screen' ? callWithScreen() : onCall(type));
      },
    });
    return (
      <fieldset className="voice-call-ways" aria-label={t('call.person', { name })}>
        <IconButton icon="phone" label={tMessaging('redesign.voiceCall')} {...way('voice')} />
        <IconButton icon="camera" label={tMessaging('redesign.videoCall')} {...way('video')} />
        <IconButton
          icon="screen"
          label={t('call.startShareNamed', { name })}
          data-tooltip={t('call.startShare')}
          {...way('screen')}
        />
        <IconButton
          className="voice-call-settings"
          icon="settings"
          label={t('call.openSettings')}
          data-tooltip={t('call.settings')}
          onClick={() => overlays.openSettings('Voice & Video')}
        />
      </fieldset>
    );
  }
  const { group } = call;
  return (
    <fieldset className="voice-call-strip" aria-label={t(call.group ? 'call.group' : 'call.direct')}>
      <p>
        <span>{tMessaging(call.type === 'video' ? 'redesign.videoCall' : 'redesign.voiceCall')}</span>
        <span role="timer">
          {isReturning ? t('panel.reconnecting') : call.since && <RunningTime since={call.since} />}
        </span>
        {call.isInRoom && <span>{t('room.count', { count })}</span>}
      </p>
      <CallQuality />
      {group?.activeCall.owner && !call.isAlone && (
        <Button
          className="voice-call-end-for-all"
          kind="quiet"
          tone="danger"
          size="s"
          onClick={() => use(groupCalls).end(group.id)}
        >
          {t('call.endForAll')}
        </Button>
      )}
      <CallControls call={call}>
        {!call.group && call.isInRoom && (
          <IconButton icon="userPlus" label={t('call.add')} onClick={() => dialogs.open(loadDialog, {})} />
        )}
      </CallControls>
    </fieldset>
  );
}
