import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const readFailed = failure('PRIVACY_READ_FAILED', 'The privacy choices of the account could not be read.');
const changeFailed = failure('PRIVACY_CHANGE_FAILED', 'The privacy choice of the account could not be changed.');

/** A choice that only the server knows: nothing of it is kept on the device. */
interface AccountChoice {
  read(): Promise<ServiceResult<boolean>>;
  /** Answers what holds now. */
  write(enabled: boolean): Promise<ServiceResult<boolean>>;
}

const readFlag = (flag: unknown) => (typeof flag === 'boolean' ? flag : undefined);

function createAccountChoice({ getClient }: Pick<ServiceBackend, 'getClient'>, name: string): AccountChoice {
  return {
    read: () => ask(getClient, client => client.rpc(`get_my_${name}`), readFailed, readFlag),
    write: enabled => ask(getClient, client => client.rpc(`set_my_${name}`, { enabled }), changeFailed, readFlag),
  };
}

/** Whether the others in a direct conversation learn what the person has read. */
export const readReceiptSharing = createAccountChoice(serviceBackend, 'read_receipt_sharing');

/** Whether search engines may list the profile. The server takes a yes only for a profile that is open to everyone. */
export const searchIndexing = createAccountChoice(serviceBackend, 'profile_search_indexing_v1');
