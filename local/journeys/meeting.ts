import { small } from '../backend/world/smallWorld.ts';
import { meetingPlaces } from './meetingRooms.ts';
import type { Person } from './openPerson.ts';

type Window = Pick<Person, 'page'>;

/** Follows a link into a meeting and joins. Everybody is heard there; many pictures would keep the machine busy. */
export async function joinMeeting(
  { page, desktop }: Person,
  name: keyof typeof meetingPlaces,
  isSeen = false,
): Promise<void> {
  await desktop.openUrl(`zuvan://meeting/${small.community}/room/${meetingPlaces[name]}`);
  await arrive({ page }, isSeen);
}

/** From the mirror into the meeting. */
export async function arrive({ page }: Window, isSeen = false): Promise<void> {
  await page.getByRole('checkbox', { name: /^Join muted/ }).setChecked(false);
  await page.getByRole('checkbox', { name: /^Join with the camera off/ }).setChecked(!isSeen);
  await page.getByRole('button', { name: 'Join meeting' }).click();
  await dock({ page }).waitFor();
}

export const dock = ({ page }: Window) => page.getByRole('region', { name: 'Meeting controls' });
export const control = (person: Window, name: string) => dock(person).getByRole('button', { name, exact: true });
export const press = (person: Window, name: string) => control(person, name).click();

/** The people whom somebody sees. */
export const seats = ({ page }: Window) => page.getByRole('list', { name: 'People in the meeting' });
export const seatOf = (person: Window, whom: string) => seats(person).getByRole('listitem').filter({ hasText: whom });
