import { rpc } from '../../core/module.ts';

/** Which clients this backend understands. Clients ask before they write anything. */
export const get_public_schema_compatibility = rpc({}, () => ({
  schema_contract_version: 1,
  minimum_supported_client_contract: 1,
  maximum_supported_client_contract: 1,
}));
