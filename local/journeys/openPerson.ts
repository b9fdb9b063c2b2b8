import type { Page } from 'playwright-core';
import type { CompanionWindowType } from '../../desktop/contract/exchanges/companionExchanges.ts';
import { runApplication } from '../shell/runApplication.ts';
import { knownComputer } from '../shell/servePages.ts';

/** One person at the application, with a host, a window and data of their own. */
export interface Person {
  name: string;
  /** The main window. It's another one after a restart. */
  readonly page: Page;
  /** What surrounds the windows: the tray, notifications, dialogs. */
  readonly desktop: Awaited<ReturnType<typeof runApplication>>['desktop'];
  /** The cards of this title that lie outside the main window. */
  cards(title: string): Promise<Page>;
  /** The small window of this type. */
  small(type: CompanionWindowType): Promise<Page>;
  /** Ends the application and starts it again with the same data, for instance with a link. */
  restart(...parameters: string[]): Promise<void>;
  /** The same after an end that gives nothing time to finish, as when the power fails. */
  crash(): Promise<void>;
  close(): Promise<void>;
}

export async function openPerson(
  name: string,
  pages: string,
  userData: string,
  environment: NodeJS.ProcessEnv = {},
  isNewComputer = false,
): Promise<Person> {
  const address = isNewComputer ? pages : pages + knownComputer;
  async function start(...parameters: string[]) {
    const application = await runApplication({ pages: address, userData, parameters, environment, unseen: true });
    const find = async (isWanted: Parameters<typeof application.page>[0]) => {
      const page = await application.page(isWanted);
      page.setDefaultTimeout(60_000);
      return page;
    };
    return { ...application, find, page: await find(url => url.startsWith(pages)) };
  }
  let running = await start();
  return {
    name,
    get page() {
      return running.page;
    },
    get desktop() {
      return running.desktop;
    },
    cards: title => running.find(url => url.includes(encodeURIComponent(`<title>${title}<`))),
    small: type => running.find(url => url.includes(`zuvanWindow=companion&type=${type}`)),
    async restart(...parameters) {
      await running.stop();
      running = await start(...parameters);
    },
    async crash() {
      await running.kill();
      running = await start();
    },
    close: () => running.stop(),
  };
}
