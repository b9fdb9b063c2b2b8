import { expect, test } from 'vitest';
import { mapDirectAttachmentRow } from '../records/directAttachment.ts';
import { toWorkspaceAttachment } from './toWorkspaceAttachment.ts';

const row = {
  id: 'f',
  message_id: 'm',
  url: null,
  storage_path: 'talk/f/ada/file',
  file_name: 'file',
  mime_type: null,
  size_bytes: null,
  file_size: null,
  width: null,
  height: null,
  created_at: '',
};

test.each([
  ['a picture without a type', {}, { type: 'image', url: '', storagePath: 'talk/f/ada/file' }],
  ['a recording without a type', { file_name: 'Talk.M4A' }, { type: 'audio' }],
  [
    'a film whose name could be that of a recording',
    { mime_type: 'video/webm', file_name: 'a.webm' },
    { type: 'video' },
  ],
  ['anything else', { mime_type: 'application/pdf', file_name: 'a.pdf' }, { type: 'file' }],
  [
    'an address that has ended',
    { storage_path: null, url: 'https://db.test/storage/v1/object/sign/direct-message-media/talk/f/ada/a.png?token=t' },
    { url: '', storagePath: 'talk/f/ada/a.png' },
  ],
  [
    'an address elsewhere',
    { storage_path: null, url: 'https://files.test/a.png' },
    { url: 'https://files.test/a.png', storagePath: '' },
  ],
])('%s is found and shown as what it is', (_, stored, shown) => {
  expect(toWorkspaceAttachment(mapDirectAttachmentRow({ ...row, ...stored }))).toMatchObject(shown);
});
