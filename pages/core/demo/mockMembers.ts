/** Who is signed in while the demo data is shown. */
export const demoUserId = 'user-me';

export interface DemoPerson {
  userId: string;
  displayName: string;
  username: string;
  status: 'online' | 'idle' | 'dnd' | 'offline';
  statusText: string;
}

export const demoPeople = {
  me: {
    userId: demoUserId,
    displayName: 'Robin Vale',
    username: 'robin.vale',
    status: 'online',
    statusText: 'Looking around',
  },
  ines: {
    userId: 'user-ines',
    displayName: 'Inês Duarte',
    username: 'ines',
    status: 'online',
    statusText: 'Watering everything',
  },
  tom: {
    userId: 'user-tom',
    displayName: 'Tom Ackerley',
    username: 'tom.ackerley',
    status: 'idle',
    statusText: 'Back after the tide',
  },
  selin: {
    userId: 'user-selin',
    displayName: 'Selin Arda',
    username: 'selinarda',
    status: 'dnd',
    statusText: 'On air until nine',
  },
  joost: {
    userId: 'user-joost',
    displayName: 'Joost Bakker',
    username: 'joost_b',
    status: 'offline',
    statusText: '',
  },
} as const satisfies Record<string, DemoPerson>;
