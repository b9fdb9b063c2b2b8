import { createHmac, timingSafeEqual } from 'node:crypto';
import type { RemoteInfo } from 'node:dgram';
import { crc32 } from 'node:zlib';

const cookie = 0x2112a442;
const bindingRequest = 0x0001;
const bindingSuccess = 0x0101;
const attribute = {
  username: 0x0006,
  integrity: 0x0008,
  mappedAddress: 0x0020,
  useCandidate: 0x0025,
  fingerprint: 0x8028,
};

export interface BindingRequest {
  /** Our half of the name that both sides agreed on. */
  localName: string;
  /** The client has chosen this way. */
  isChosen: boolean;
  isSignedWith(password: string): boolean;
}

/** Clients ask like this whether an address answers. */
export function readBindingRequest(packet: Buffer): BindingRequest | undefined {
  if (packet.length < 20 || packet.readUInt16BE() !== bindingRequest || packet.readUInt32BE(4) !== cookie) return;
  let name = '';
  let isChosen = false;
  let signature = Buffer.alloc(0);
  let signedLength = 0;
  for (let at = 20; at + 4 <= packet.length; ) {
    const type = packet.readUInt16BE(at);
    const length = packet.readUInt16BE(at + 2);
    const value = packet.subarray(at + 4, at + 4 + length);
    if (type === attribute.username) name = value.toString();
    if (type === attribute.useCandidate) isChosen = true;
    if (type === attribute.integrity) [signature, signedLength] = [Buffer.from(value), at];
    at += 4 + ((length + 3) & ~3);
  }
  return {
    localName: name.split(':')[0]!,
    isChosen,
    isSignedWith(password) {
      const signed = Buffer.from(packet.subarray(0, signedLength));
      if (signed.length < 20) return false;
      // The length in the head counts up to the end of the signature.
      signed.writeUInt16BE(signedLength + 4, 2);
      const own = createHmac('sha1', password).update(signed).digest();
      return own.length === signature.length && timingSafeEqual(own, signature);
    },
  };
}

/** Tells a client under which address it is seen. */
export function answerBinding(request: Buffer, { address, port }: RemoteInfo, password: string): Buffer {
  const reply = Buffer.alloc(64);
  const begin = (type: number, length: number, at: number, lengthSoFar: number) => {
    reply.writeUInt16BE(type, at);
    reply.writeUInt16BE(length, at + 2);
    reply.writeUInt16BE(lengthSoFar, 2);
  };
  reply.writeUInt16BE(bindingSuccess);
  request.copy(reply, 4, 4, 20);

  begin(attribute.mappedAddress, 8, 20, 12);
  reply[25] = 1;
  reply.writeUInt16BE(port ^ (cookie >>> 16), 26);
  for (const [index, byte] of address.split('.').entries()) reply[28 + index] = Number(byte) ^ reply[4 + index]!;

  begin(attribute.integrity, 20, 32, 36);
  createHmac('sha1', password).update(reply.subarray(0, 32)).digest().copy(reply, 36);

  begin(attribute.fingerprint, 4, 56, 44);
  reply.writeUInt32BE((crc32(reply.subarray(0, 56)) ^ 0x5354554e) >>> 0, 60);
  return reply;
}
