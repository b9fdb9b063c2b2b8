import { ParticipantInfo, ParticipantInfo_State, ParticipantPermission } from '@livekit/protocol';
import { createId } from './createId.ts';

/** Who sits in which room without a window of their own. They say nothing, and nothing can be done with them. */
export type Figures = Readonly<Record<string, readonly { readonly identity: string; readonly name: string }[]>>;

export const showFigures = (figures: Figures, room: string): readonly ParticipantInfo[] =>
  (figures[room] ?? []).map(
    person =>
      new ParticipantInfo({
        ...{ ...person, sid: createId('PA'), state: ParticipantInfo_State.ACTIVE },
        permission: new ParticipantPermission(),
      }),
  );
