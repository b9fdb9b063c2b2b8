import { useEffect, useEffectEvent } from 'react';
import type { MeetingRoomFieldProps } from '#communities/planner/meetingRoomField.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { getCommunityAccess, hasCommunityPermission } from '#communities/rules/communityPermissions.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { meetingRoomAdminService } from './meetingRoomAdminService.ts';

interface Choice {
  readonly channelId: string;
  readonly title: string;
  readonly community: WorkspaceCommunity;
}

const roomEditor = async () => (await import('./panel/RoomEditor.tsx')).RoomEditor;

async function listChoices(communities: readonly WorkspaceCommunity[]): Promise<ServiceResult<readonly Choice[]>> {
  const choices: Choice[] = [];
  const answers = await Promise.all(communities.map(({ id }) => meetingRoomAdminService.list(id)));
  for (const [index, answer] of answers.entries()) {
    if (!answer.ok) return answer;
    for (const { channelId, title } of answer.data) {
      if (channelId) choices.push({ channelId, title, community: communities[index]! });
    }
  }
  return { ok: true, data: choices };
}

/** In which room people meet. Where there is none yet, whoever may makes one here. */
export function MeetingRoomField({ communities, value, onChange }: MeetingRoomFieldProps) {
  const { t } = useTranslation('community');
  const { t: tEvents } = useTranslation('events');
  const { dialogs, userId } = useShell();
  const rooms = useLoaded(communities.map(({ id }) => id).join(), () => listChoices(communities));
  const isDecided = communities.length === 1;
  const first = isDecided && !value && rooms.state === 'there' ? rooms.data[0]?.channelId : undefined;
  const chooseFirst = useEffectEvent((channelId: string) => onChange(channelId, communities[0]!));
  useEffect(() => {
    if (first) chooseFirst(first);
  }, [first]);

  const creators = communities.filter(community =>
    hasCommunityPermission(getCommunityAccess(userId, community), 'createMeeting'),
  );
  const create = (community: WorkspaceCommunity) =>
    void dialogs.open(roomEditor, {
      community,
      mode: 'meeting',
      onSaved({ channelId }) {
        rooms.reload();
        if (channelId) onChange(channelId, community);
      },
    });
  const nothing = (
    <>
      <p>
        <b>{t('rooms.empty')}</b> {creators.length === 0 && t('rooms.whoCreates')}
      </p>
      {creators.map(community => (
        <Button key={community.id} icon="plus" onClick={() => create(community)}>
          {isDecided ? t('rooms.createTitle') : `${t('rooms.createTitle')} · ${community.name}`}
        </Button>
      ))}
    </>
  );
  return (
    <WhenLoaded loaded={rooms} skeleton={<Skeleton rows={1} />} empty={nothing}>
      {choices => (
        <Field label={tEvents('location.videoRoom')}>
          <Select
            value={value || null}
            placeholder={tEvents('location.chooseRoom')}
            onChange={chosen => {
              const choice = choices.find(({ channelId }) => channelId === chosen);
              if (choice) onChange(chosen, choice.community);
            }}
            options={choices.map(({ channelId, title, community }) => ({
              value: channelId,
              label: isDecided ? title : `${title} · ${community.name}`,
            }))}
          />
        </Field>
      )}
    </WhenLoaded>
  );
}
