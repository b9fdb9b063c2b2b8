import { kept } from '#shell/kernel/kept.ts';
import { createStoredPeople } from '../records/storedPeople.ts';

/** Whom the person has refused or removed as a friend: nobody wants to be asked whether they know them. */
export const partedPeople = kept('partedPeople', ({ userId }) => createStoredPeople('zuvan:parted-people:v1', userId));
