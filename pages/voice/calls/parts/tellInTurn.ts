/**
 * Tells what `findNews` answers, one thing after another, until there is none: an older word that comes late would hold.
 * Call the answer whenever there may be news. It resolves when all is told.
 */
export function tellInTurn<News>(findNews: () => News | undefined, tell: (news: News) => Promise<unknown>) {
  let isTelling = false;
  let telling = Promise.resolve();
  async function tellAll(): Promise<void> {
    isTelling = true;
    for (let news = findNews(); news !== undefined; news = findNews()) await tell(news);
    isTelling = false;
  }
  return (): Promise<void> => {
    if (!isTelling) telling = tellAll();
    return telling;
  };
}
