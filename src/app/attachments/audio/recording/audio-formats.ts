/**
 * Pairs each audio type a take can be recorded in with the extension its file name gets. The
 * recorder searches the list from the front, so its order decides: mp4 wins over webm where the
 * device supports both.
 */
export const AudioMimeType = {
  mp4: 'audio/mp4',
  webm: 'audio/webm',
  ogg: 'audio/ogg',
  wav: 'audio/wav',
} as const;
export type AudioMimeType = (typeof AudioMimeType)[keyof typeof AudioMimeType];

/**
 * Keyed by extension, not by type: mp4 audio is named m4a.
 */
export const AudioFileExtension = { webm: 'webm', m4a: 'm4a', ogg: 'ogg', wav: 'wav' } as const;
export type AudioFileExtension = (typeof AudioFileExtension)[keyof typeof AudioFileExtension];

export interface AudioRecordingFormat {
  readonly mime_type: AudioMimeType;
  readonly file_extension: AudioFileExtension;
}

/** The first that the device can record is taken. */
export const AudioRecordingFormats: readonly AudioRecordingFormat[] = [
  { mime_type: AudioMimeType.mp4, file_extension: AudioFileExtension.m4a },
  { mime_type: AudioMimeType.webm, file_extension: AudioFileExtension.webm },
  { mime_type: AudioMimeType.ogg, file_extension: AudioFileExtension.ogg },
  { mime_type: AudioMimeType.wav, file_extension: AudioFileExtension.wav },
];
