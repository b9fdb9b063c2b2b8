import { createContext } from 'react';
import type { AttachmentService } from '../files/attachmentService.ts';

/** Who finds the addresses of the files below: those of channels, unless a screen brings others. */
export const FileAddresses = createContext<Pick<AttachmentService, 'createVerifiedAttachmentUrl'> | null>(null);
