import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';

const keyOf = (userId: string) => `zuvan.publisher-pledge.v1:${userId}`;
const mark = 'read';

/** What creators promise once, before their first broadcast. This computer remembers it where the backend can't be asked. */
export const createPublisherPledge = ({ getClient }: Pick<ServiceBackend, 'getClient'>, storage: PageStorage) => ({
  async isAccepted(userId: string): Promise<boolean> {
    if (storage.read(keyOf(userId)) === mark) return true;
    const answer = await getClient()?.rpc('read_my_publisher_pledge_v1');
    const [reply]: unknown[] = [answer?.data ?? []].flat();
    return isRecord(reply) && reply.accepted === true;
  },

  remember(userId: string): void {
    storage.write(keyOf(userId), mark);
    // A request begins only once somebody waits for it.
    void getClient()
      ?.rpc('acknowledge_my_publisher_pledge_v1')
      .then(() => {});
  },
});

export const publisherPledge = createPublisherPledge(serviceBackend, localPageStorage);
