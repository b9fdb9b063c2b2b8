import { small } from '../backend/world/smallWorld.ts';
import { meetingPlaces } from './meetingRooms.ts';
import type { Person } from './openPerson.ts';

type Window = Pick<Person, 'page'>;

export const openMeeting = ({ desktop }: Person, name: keyof typeof meetingPlaces): Promise<unknown> =>
  desktop.openUrl(`zuvan://meeting/${small.community}/room/${meetingPlaces[name]}`);

/** Follows a link into a meeting and joins. Everybody is heard there; many pictures would keep the machine busy. */
export async function joinMeeting(person: Person, name: keyof typeof meetingPlaces, isSeen = false): Promise<void> {
  await openMeeting(person, name);
  await arrive(person, isSeen);
}

/** From the mirror into the meeting. */
export async function arrive({ page }: Window, isSeen = false): Promise<void> {
  await page.getByRole('region', { name: 'Camera and sound' }).waitFor();
  // Whoever only listens has nothing to choose.
  if (await page.getByRole('checkbox', { name: /^Join muted/ }).isVisible()) {
    await page.getByRole('checkbox', { name: /^Join muted/ }).setChecked(false);
    await page.getByRole('checkbox', { name: /^Join with the camera off/ }).setChecked(!isSeen);
  }
  await page.getByRole('button', { name: 'Join meeting' }).click();
  await dock({ page }).waitFor();
}

export const dock = ({ page }: Window) => page.getByRole('region', { name: 'Meeting controls', exact: true });
export const control = (person: Window, name: string) => dock(person).getByRole('button', { name, exact: true });
export const pressControl = (person: Window, name: string) => control(person, name).click();

/** The people whom somebody sees. */
export const seats = ({ page }: Window) => page.getByRole('list', { name: /^Participants: / });
export const seatOf = (person: Window, whom: string) => seats(person).getByRole('listitem').filter({ hasText: whom });

/** From the bar of the meeting that somebody has put aside. */
export const returnToMeeting = ({ page }: Window) =>
  page
    .getByRole('region', { name: 'Connected meeting controls' })
    .getByRole('button', { name: /^Return to/ })
    .first()
    .click();

/** Chooses from somebody's menu. */
export async function chooseForPerson(person: Window, whom: string, item: string): Promise<void> {
  await seatOf(person, whom)
    .getByRole('button', { name: `Options for ${whom}` })
    .click();
  await person.page.getByRole('menuitem', { name: item }).click();
}
