import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { userSafetyCenterService } from './userSafetyCenterService.ts';

const readFailed = failure('PRIVACY_READ_FAILED', 'The privacy choices of the account could not be read.');
const changeFailed = failure('PRIVACY_CHANGE_FAILED', 'The privacy choice of the account could not be changed.');

/** A choice that only the server knows: nothing of it is kept on the device. */
interface AccountChoice {
  read(): Promise<ServiceResult<boolean>>;
  /** Answers what holds now. Fails when the server has kept something else. */
  write(enabled: boolean): Promise<ServiceResult<boolean>>;
}

const readFlag = (flag: unknown) => (typeof flag === 'boolean' ? flag : undefined);

function createAccountChoice({ getClient }: Pick<ServiceBackend, 'getClient'>, name: string): AccountChoice {
  return {
    read: () => ask(getClient, client => client.rpc(`get_my_${name}`), readFailed, readFlag),
    write: enabled =>
      ask(
        getClient,
        client => client.rpc(`set_my_${name}`, { enabled }),
        changeFailed,
        stored => (stored === enabled ? enabled : undefined),
      ),
  };
}

export interface ReadReceipts {
  readonly areShared: boolean;
  /** Others may learn what the person has read, whatever this device keeps: the server knows no such choice. */
  readonly isOnlyHere: boolean;
}

/** Whether the others in a direct conversation learn what the person has read. */
export const readReceiptSharing = kept('readReceiptSharing', ({ use }) => {
  const account = createAccountChoice(serviceBackend, 'read_receipt_sharing');
  const own = use(userSafetyCenterService);
  const settle = (answer: ServiceResult<boolean>, known: boolean): ServiceResult<ReadReceipts> => {
    const isOnlyHere = !answer.ok && answer.error.code === 'NOT_OFFERED';
    if (!answer.ok && !isOnlyHere) return answer;
    const { enableReadReceipts } = own.updateSettings({ enableReadReceipts: answer.ok ? answer.data : known });
    return { ok: true, data: { areShared: enableReadReceipts, isOnlyHere } };
  };
  return {
    read: async () => settle(await account.read(), own.getSnapshot().enableReadReceipts),
    write: async (areShared: boolean) => settle(await account.write(areShared), areShared),
  };
});

/** Whether search engines may list the profile. The server takes a yes only for a profile that is open to everyone. */
export const searchIndexingPreferenceService = createAccountChoice(serviceBackend, 'profile_search_indexing_v1');
