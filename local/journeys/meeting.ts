import { small } from '../backend/world/smallWorld.ts';
import { meetingPlaces } from './meetingRooms.ts';
import type { Person } from './openPerson.ts';

type Window = Pick<Person, 'page'>;

/** Follows a link into a meeting and joins, with sound and picture unless told otherwise. */
export async function joinMeeting({ page, desktop }: Person, name: keyof typeof meetingPlaces, isQuiet = false) {
  await desktop.openUrl(`zuvan://meeting/${small.community}/room/${meetingPlaces[name]}`);
  await page.getByRole('checkbox', { name: /^Join muted/ }).setChecked(isQuiet);
  await page.getByRole('checkbox', { name: /^Join with the camera off/ }).setChecked(isQuiet);
  await page.getByRole('button', { name: 'Join meeting' }).click();
  await dock({ page }).waitFor();
}

export const dock = ({ page }: Window) => page.getByRole('region', { name: 'Meeting controls' });
export const press = (person: Window, name: string) => dock(person).getByRole('button', { name, exact: true }).click();
/** The people whom somebody sees. */
export const seats = ({ page }: Window) => page.getByRole('list', { name: 'People in the meeting' });
