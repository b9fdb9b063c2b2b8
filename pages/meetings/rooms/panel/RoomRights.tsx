import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { moderationRules, roomCapabilities } from '../meetingRoom.ts';
import type { DraftPartProps } from './RoomPlace.tsx';

const capabilityNames = {
  canPublishAudio: 'rooms.capability.audio',
  canPublishVideo: 'rooms.capability.video',
  canShareScreen: 'rooms.capability.screen',
  canSendChat: 'rooms.chat',
  canReact: 'rooms.capability.reactions',
  canRaiseHand: 'rooms.capability.raiseHand',
} as const;
const ruleNames = {
  allowParticipantMute: 'rooms.capability.mute',
  allowParticipantRemove: 'rooms.capability.remove',
  raiseHandRequired: 'rooms.capability.requireHand',
} as const;

/** What people can do in a room, and what its hosts can. */
export function RoomRights({ draft, isFixed, onChange }: DraftPartProps) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const { mode, capabilities, moderationPolicy } = draft;
  return (
    <>
      <fieldset>
        <legend>{t('rooms.capabilities')}</legend>
        {roomCapabilities.map(capability => (
          <Checkbox
            key={capability}
            label={t(capabilityNames[capability])}
            checked={capabilities[capability]}
            disabled={isFixed || (capability === 'canPublishVideo' && mode === 'voice')}
            onChange={isOn => onChange({ capabilities: { ...capabilities, [capability]: isOn } })}
          />
        ))}
        <Checkbox
          label={t('rooms.waitingRoom')}
          hint={t('rooms.waitingHint')}
          checked={draft.waitingRoomEnabled}
          disabled={isFixed}
          onChange={waitingRoomEnabled => onChange({ waitingRoomEnabled })}
        />
        <Checkbox
          label={t('rooms.audience')}
          hint={t('rooms.audienceHint')}
          checked={draft.audienceMode}
          disabled={isFixed || mode !== 'stage'}
          onChange={audienceMode => onChange({ audienceMode })}
        />
      </fieldset>
      <fieldset>
        <legend>{tCommon('communityAdmin.moderation')}</legend>
        {moderationRules.map(rule => (
          <Checkbox
            key={rule}
            label={t(ruleNames[rule])}
            checked={moderationPolicy[rule]}
            onChange={isOn => onChange({ moderationPolicy: { ...moderationPolicy, [rule]: isOn } })}
          />
        ))}
      </fieldset>
    </>
  );
}
