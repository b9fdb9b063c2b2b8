import type { PersonInRoom, RoomPicture, RunningRoom } from './runningRoom.ts';

/** Each costs the main window an encoding. */
const mostPictures = 2;

interface Arrangement {
  /** A shared screen goes before everybody. */
  readonly screen: RoomPicture | undefined;
  /** Whom the window shows large where nobody shares a screen. */
  readonly large: PersonInRoom | undefined;
  readonly row: readonly PersonInRoom[];
  /** The pictures to ask for, the most important first. */
  readonly wanted: readonly string[];
}

export function arrangePictures({ people, pictures }: RunningRoom, chosenId?: string): Arrangement {
  const screen = pictures.find(({ isScreen }) => isScreen);
  const cameraOf = (userId: string | undefined) => pictures.find(one => !one.isScreen && one.userId === userId);
  const others = people.filter(({ isOwn }) => !isOwn);
  const large =
    people.find(({ userId }) => userId === chosenId) ??
    others.find(({ userId }) => cameraOf(userId)) ??
    others[0] ??
    people[0];
  const row = people.filter(person => screen || person !== large);
  const first = screen ?? cameraOf(large?.userId);
  // People know what they look like themselves.
  const faces = [...row.filter(({ isOwn }) => !isOwn), ...row.filter(({ isOwn }) => isOwn)];
  const wanted = [first, ...faces.map(({ userId }) => cameraOf(userId))].flatMap(picture => picture?.id ?? []);
  return { screen, large, row, wanted: wanted.slice(0, mostPictures) };
}
