interface Named {
  readonly displayName: string;
  readonly username: string;
}

/** What stands large, and the handle beneath it unless that says the same. */
export function titleOf({ displayName, username }: Named): { title: string; handle?: string } {
  const name = displayName.trim();
  const isDistinct = name !== '' && name.replace(/^@/, '').toLowerCase() !== username.toLowerCase();
  return isDistinct ? { title: name, ...(username && { handle: username }) } : { title: username };
}
