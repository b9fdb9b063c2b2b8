/** How far somebody has read a channel that is open. All are ids of messages. */
export interface ReadingProgress {
  readonly newest: string | undefined;
  readonly lastRead: string | undefined;
  /** Behind it stands what came while nobody looked. It stays there, however far the reading gets. */
  readonly mark: string | undefined;
}

/** While nothing is unread the mark goes along with the reader; what comes unseen takes it to where the reading ended. */
export function followReading(progress: ReadingProgress, newest: string, isReading: boolean): ReadingProgress {
  const { lastRead, mark } = progress;
  if (isReading) return { newest, lastRead: newest, mark: mark === progress.newest ? newest : mark };
  return { newest, lastRead, mark: newest === progress.newest ? mark : (lastRead ?? mark) };
}
