/**
 * Computes the digest block by block: pad lengthens the bytes to whole blocks, wordsOf expands
 * each block to 80 words, and mix stirs them into the five numbers of the state. The result of
 * each block is the start for the next, so they must run in order.
 */
const START = [0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476, 0xc3d2e1f0];
const BLOCK = 64;

/**
 * The SHA-1 digest of the text, in hexadecimal. Own code, because `crypto.subtle` is missing on
 * pages served over plain http.
 */
export function sha1(text: string): string {
  const message = pad(new TextEncoder().encode(text));
  let state = START;
  for (let offset = 0; offset < message.byteLength; offset += BLOCK) {
    const mixed = mix(state, wordsOf(message, offset));
    // Builds a new array, so START stays as it is for the next call.
    state = state.map((value, index) => (value + (mixed[index] as number)) | 0);
  }
  // Without >>> 0, a number with its top bit set would print with a minus sign.
  return state.map((value) => (value >>> 0).toString(16).padStart(8, '0')).join('');
}

/** Fills the last block up with a mark, zeros and the length in bits. */
function pad(bytes: Uint8Array): DataView {
  // The 9 are one byte for the mark and eight for the length: 55 bytes fit into 64, 56 need 128.
  const size = Math.ceil((bytes.length + 9) / BLOCK) * BLOCK;
  const padded = new Uint8Array(size);
  padded.set(bytes);
  padded[bytes.length] = 0x80;
  const view = new DataView(padded.buffer);
  view.setUint32(size - 4, bytes.length * 8);
  return view;
}

function wordsOf(message: DataView, offset: number): number[] {
  const words = Array.from({ length: 16 }, (_, index) => message.getUint32(offset + index * 4));
  const before = (distance: number) => words[words.length - distance] as number;
  while (words.length < 80) {
    words.push(rotate(before(3) ^ before(8) ^ before(14) ^ before(16), 1));
  }
  return words;
}

function mix(state: readonly number[], words: readonly number[]): number[] {
  let [a, b, c, d, e] = state as [number, number, number, number, number];
  words.forEach((word, index) => {
    // stepOf may exceed 32 bits; the sum is cut here.
    const next = (rotate(a, 5) + stepOf(index, b, c, d) + e + word) | 0;
    [a, b, c, d, e] = [next, a, rotate(b, 30), c, d];
  });
  return [a, b, c, d, e];
}

function stepOf(index: number, b: number, c: number, d: number): number {
  if (index < 20) {
    return ((b & c) | (~b & d)) + 0x5a827999;
  }
  if (index < 40) {
    return (b ^ c ^ d) + 0x6ed9eba1;
  }
  return index < 60 ? ((b & c) | (b & d) | (c & d)) + 0x8f1bbcdc : (b ^ c ^ d) + 0xca62c1d6;
}

function rotate(value: number, distance: number): number {
  // >>> fills with zeros, where >> would copy the sign.
  return (value << distance) | (value >>> (32 - distance));
}
