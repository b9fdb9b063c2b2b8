import { failure, type ServiceResult } from '../values/serviceResult.ts';
import { platform } from './platform.ts';

export const clipboardService = {
  async copyText(text: string): Promise<ServiceResult> {
    const { ok } = await platform.clipboard.writeText(text);
    return ok ? { ok, data: text } : failure('COPY_FAILED');
  },
};
