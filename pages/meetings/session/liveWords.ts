/** What the others have of the person, as a key of the meetings' texts. Undefined while they neither hear nor see them. */
export function liveWords(isHeard: boolean, isSeen: boolean) {
  if (isHeard) return isSeen ? 'bar.liveBoth' : 'bar.liveMicrophone';
  return isSeen ? 'bar.liveCamera' : undefined;
}
