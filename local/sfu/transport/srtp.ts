import { createCipheriv, createDecipheriv, createSecretKey, type KeyObject } from 'node:crypto';
import { headerLength } from './rtpHeader.ts';

const algorithm = 'aes-128-gcm';
const tagLength = 16;
const options = { authTagLength: tagLength };

interface SessionKey {
  key: KeyObject;
  salt: Buffer;
}
export interface MasterKeys {
  localKey: Buffer;
  localSalt: Buffer;
  remoteKey: Buffer;
  remoteSalt: Buffer;
}

function deriveKey(masterKey: Buffer, masterSalt: Buffer, keyLabel: number, saltLabel: number): SessionKey {
  const derive = (label: number, length: number) => {
    const counter = Buffer.alloc(16);
    masterSalt.copy(counter);
    counter[7]! ^= label;
    return createCipheriv('aes-128-ctr', masterKey, counter).update(Buffer.alloc(length));
  };
  return { key: createSecretKey(derive(keyLabel, 16)), salt: derive(saltLabel, 12) };
}

function xor(vector: Buffer, salt: Buffer): Buffer {
  for (let at = 0; at < vector.length; at++) vector[at]! ^= salt[at]!;
  return vector;
}
function rtpVector({ salt }: SessionKey, source: number, rollovers: number, sequence: number): Buffer {
  const vector = Buffer.alloc(12);
  vector.writeUInt32BE(source, 2);
  vector.writeUInt32BE(rollovers, 6);
  vector.writeUInt16BE(sequence, 10);
  return xor(vector, salt);
}
function rtcpVector({ salt }: SessionKey, source: number, index: number): Buffer {
  const vector = Buffer.alloc(12);
  vector.writeUInt32BE(source, 2);
  vector.writeUInt32BE(index, 8);
  return xor(vector, salt);
}

function seal({ key }: SessionKey, vector: Buffer, readable: Buffer, secret: Buffer): [body: Buffer, tag: Buffer] {
  const cipher = createCipheriv(algorithm, key, vector, options).setAAD(readable);
  const body = cipher.update(secret);
  cipher.final();
  return [body, cipher.getAuthTag()];
}
/** Undefined for what was forged or damaged. */
function open(session: SessionKey, vector: Buffer, readable: Buffer, body: Buffer, tag: Buffer): Buffer | undefined {
  const decipher = createDecipheriv(algorithm, session.key, vector, options).setAAD(readable).setAuthTag(tag);
  const secret = decipher.update(body);
  try {
    decipher.final();
    return secret;
  } catch {
    return;
  }
}

/** Protects media on its way, with AEAD_AES_128_GCM (RFC 7714). */
export function createSrtp({ localKey, localSalt, remoteKey, remoteSalt }: MasterKeys) {
  const sending = deriveKey(localKey, localSalt, 0, 2);
  const sendingControl = deriveKey(localKey, localSalt, 3, 5);
  const receiving = deriveKey(remoteKey, remoteSalt, 0, 2);
  const receivingControl = deriveKey(remoteKey, remoteSalt, 3, 5);
  const newest = new Map<number, { rollovers: number; sequence: number }>();
  let controlIndex = 0;

  return {
    /** `rollovers` counts how often the sequence number began anew. */
    protect(header: Buffer, payload: Buffer, rollovers: number): Buffer {
      const vector = rtpVector(sending, header.readUInt32BE(8), rollovers, header.readUInt16BE(2));
      return Buffer.concat([header, ...seal(sending, vector, header, payload)]);
    },

    unprotect(packet: Buffer): Buffer | undefined {
      const source = packet.readUInt32BE(8);
      const sequence = packet.readUInt16BE(2);
      const known = newest.get(source) ?? { rollovers: 0, sequence };
      const step = ((sequence - known.sequence) << 16) >> 16;
      const isNewRound = step > 0 && sequence < known.sequence;
      const isLastRound = step < 0 && sequence > known.sequence;
      const rollovers = known.rollovers + Number(isNewRound) - Number(isLastRound);
      const head = headerLength(packet);
      const end = packet.length - tagLength;
      if (rollovers < 0 || end < head) return;
      const header = packet.subarray(0, head);
      const vector = rtpVector(receiving, source, rollovers, sequence);
      const payload = open(receiving, vector, header, packet.subarray(head, end), packet.subarray(end));
      if (!payload) return;
      if (step >= 0) newest.set(source, { rollovers, sequence });
      return Buffer.concat([header, payload]);
    },

    protectControl(packet: Buffer): Buffer {
      const index = controlIndex++;
      const trailer = Buffer.alloc(4);
      trailer.writeUInt32BE((index | 0x80000000) >>> 0);
      const header = packet.subarray(0, 8);
      const vector = rtcpVector(sendingControl, packet.readUInt32BE(4), index);
      const sealed = seal(sendingControl, vector, Buffer.concat([header, trailer]), packet.subarray(8));
      return Buffer.concat([header, ...sealed, trailer]);
    },

    unprotectControl(packet: Buffer): Buffer | undefined {
      const trailer = packet.subarray(packet.length - 4);
      const end = packet.length - 4 - tagLength;
      if (end < 8) return;
      const header = packet.subarray(0, 8);
      const vector = rtcpVector(receivingControl, packet.readUInt32BE(4), trailer.readUInt32BE() & 0x7fffffff);
      const readable = Buffer.concat([header, trailer]);
      const body = open(
        receivingControl,
        vector,
        readable,
        packet.subarray(8, end),
        packet.subarray(end, end + tagLength),
      );
      return body && Buffer.concat([header, body]);
    },
  };
}

export type Srtp = ReturnType<typeof createSrtp>;
