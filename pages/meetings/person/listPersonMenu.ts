import { listReport } from '#communities/menus/memberMenu.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { findPerson, showProfile } from '#people/opening/openProfile.ts';
import { toStranger } from '#people/records/toStranger.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { systemText } from '#shell/notices/systemText.ts';
import type { MenuItem, MenuItems } from '#ui/layers/MenuPopup.tsx';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { meetingActions } from '../controls/meetingActions.ts';
import { meetingHosting } from '../hosting/meetingHosting.ts';
import type { MeetingParticipant } from '../model/meetingSnapshot.ts';
import { hasToAskToSpeak, isOnStage, ranksBelow } from '../model/roles.ts';
import { meetingScreen } from '../screen/meetingScreen.ts';
import { meetingSession } from '../session/meetingSession.ts';

interface Choices {
  /** Offers how loud the person hears somebody. */
  onVolume(): void;
}

/** What somebody in a meeting offers to whoever presses them. */
export function listPersonMenu(shell: Shell, person: MeetingParticipant, { onVolume }: Choices): MenuItems {
  const t = createTranslator('meetings', localizationService.getLanguage());
  const tVoice = createTranslator('voice', localizationService.getLanguage());
  const { displayName: name, userId, identity, isLocal } = person;
  const member =
    userId === null
      ? undefined
      : (findPerson(shell, userId) ??
        toStranger(userId, { displayName: name, username: person.username ?? '', avatarUrl: person.avatarUrl }));
  const screen = shell.use(meetingScreen);
  const { focusedIdentity, isSelfHidden } = screen.getSnapshot();
  const isPinned = focusedIdentity === identity;
  const { capabilities, muted, cameraEnabled } = shell.use(meetingSession).getSnapshot();
  const actions = shell.use(meetingActions);
  const volumes = shell.use(voiceSession).service;
  const isSilenced = volumes?.getRemoteParticipantVolume(identity) === 0;
  const offer = (isOffered: boolean | undefined, item: MenuItem) => (isOffered ? [item] : []);
  return [
    ...offer(member !== undefined, {
      icon: 'user',
      label: systemText('context.viewProfile', { name }),
      onSelect: () => void showProfile(shell, member!),
    }),
    ...offer(member && !isLocal, {
      icon: 'send',
      label: systemText('profile.message'),
      onSelect: () => void shell.navigation.open({ view: 'directMessages', userId: userId! }),
    }),
    {
      icon: 'pin',
      group: t('person.forYou'),
      label: t(isPinned ? 'person.unpin' : 'person.pin'),
      onSelect: () => screen.focus(isPinned ? null : identity),
    },
    ...offer(isLocal, {
      icon: isSelfHidden ? 'eye' : 'eyeOff',
      group: t('person.forYou'),
      label: t(isSelfHidden ? 'person.showSelf' : 'person.hideSelf'),
      onSelect: screen.toggleSelf,
    }),
    ...offer(isLocal && (capabilities.canPublishAudio || !muted), {
      icon: muted ? 'microphone' : 'micOff',
      label: tVoice(muted ? 'bar.unmute' : 'bar.mute'),
      onSelect: actions.toggleMicrophone,
    }),
    ...offer(isLocal && (capabilities.canPublishVideo || cameraEnabled), {
      icon: cameraEnabled ? 'cameraOff' : 'camera',
      label: tVoice(cameraEnabled ? 'bar.cameraOff' : 'bar.cameraOn'),
      onSelect: actions.toggleCamera,
    }),
    ...offer(!isLocal, {
      icon: 'voice',
      group: t('person.forYou'),
      label: tVoice('room.volume', { name }),
      onSelect: onVolume,
    }),
    ...offer(!isLocal, {
      icon: isSilenced ? 'volume' : 'volumeOff',
      group: t('person.forYou'),
      label: t(isSilenced ? 'person.unmuteForMe' : 'person.muteForMe'),
      onSelect: () => volumes?.setRemoteParticipantVolume(identity, isSilenced ? 1 : 0),
    }),
    ...listHosting(shell, person),
    ...(member && !isLocal ? (['line', ...listReport(shell, member)] as const) : []),
  ];
}

/** Only for those who look after the meeting, and rank above whom they press. */
function listHosting(shell: Shell, person: MeetingParticipant): MenuItem[] {
  const t = createTranslator('meetings', localizationService.getLanguage());
  const meeting = shell.use(meetingSession).getSnapshot();
  const { capabilities, role, context } = meeting;
  const { id, displayName: name, isLocal } = person;
  if (isLocal || !capabilities.canManageParticipants || !role || !ranksBelow(person.role, role)) return [];
  const group = t('person.forEverybody');
  const tell = async (answer: Promise<ServiceResult>) => {
    const { ok, ...refusal } = await answer;
    if (!ok && 'error' in refusal) pushFailure(refusal.error);
  };
  const confirm = async (title: string, body: string, verb: string, act: () => Promise<ServiceResult>) => {
    if (await askToConfirm(shell, { title, body, verb, tone: 'danger' })) await tell(act());
  };
  const isSpeaker = isOnStage(person.role);
  const isCohost = person.role === 'cohost';
  const isStage = context?.roomMode === 'stage';
  const mayShowScreen = isSpeaker && person.screenShareAllowed;
  /** Only speakers show screens, so whoever is allowed to becomes one. */
  const allowScreen = async (isAllowed: boolean) => {
    const answer = isSpeaker ? undefined : await meetingHosting.moveToStage(id, true);
    return answer?.ok === false ? answer : meetingHosting.allowScreen(meeting, id, isAllowed);
  };
  const items: (MenuItem | false)[] = [
    person.microphoneEnabled && {
      icon: 'micOff',
      label: t('person.mute'),
      onSelect: () => tell(meetingHosting.mute(meeting, id)),
    },
    !isStage &&
      hasToAskToSpeak(person.role, context?.roomMode) && {
        icon: 'microphone',
        label: t('person.letSpeak'),
        onSelect: () => tell(meetingHosting.moveToStage(id, true)),
      },
    isStage && {
      icon: 'users',
      label: t(isSpeaker ? 'person.toAudience' : 'person.toStage'),
      onSelect: () => tell(meetingHosting.moveToStage(id, !isSpeaker)),
    },
    person.screenSharing && {
      icon: 'screen',
      label: createTranslator('voice', localizationService.getLanguage())('room.stopSharing'),
      onSelect: () => tell(meetingHosting.stopScreen(meeting, id)),
    },
    // On a stage it comes with the place there.
    (isSpeaker || !isStage) && {
      icon: 'screen',
      label: t(mayShowScreen ? 'person.forbidScreen' : 'person.allowScreen'),
      onSelect: () => tell(allowScreen(!mayShowScreen)),
    },
    capabilities.canManageRoles && {
      icon: 'shield',
      label: t(isCohost ? 'person.takeCohost' : 'person.makeCohost'),
      onSelect: () => tell(meetingHosting.setCohost(id, !isCohost)),
    },
    capabilities.canManageRoles && {
      icon: 'star',
      label: t('person.handOver'),
      onSelect: () =>
        void confirm(t('person.handOverTitle', { name }), t('person.handOverText'), t('person.handOver'), () =>
          meetingHosting.handOver(id),
        ),
    },
    {
      icon: 'logout',
      tone: 'danger',
      label: t('person.remove'),
      onSelect: () =>
        void confirm(t('person.removeTitle', { name }), t('person.removeText'), t('person.remove'), () =>
          meetingHosting.remove(meeting, id),
        ),
    },
  ];
  return items.filter(item => item !== false).map(item => ({ ...item, group }));
}
