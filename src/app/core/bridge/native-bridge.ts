/** Tells a native call how to report its end. */
export type NativeCallback<T = void> = (result: T) => void;

export interface DevicePlugin {
  /** Stays the same for the life of the installation on this device. */
  readonly uuid: string;
  readonly platform: string;
}

/** Asks for rights that Android gives one by one while the app runs. */
export interface PermissionsPlugin {
  requestPermissions(
    permissions: readonly string[],
    success: NativeCallback<unknown>,
    error: NativeCallback<unknown>,
  ): void;
}

export interface HapticsPlugin {
  selection(): void;
  notification(options: { readonly type: string }): void;
  impact(options: { readonly style: string }): void;
}

export interface SharedItem {
  readonly type?: string;
  /** The item's data; a data address once its type is known. */
  readonly base64?: string;
  readonly text?: string;
}

/** Hands over what another app shares into this one. */
export interface SharePlugin {
  init(success: NativeCallback, error: NativeCallback<unknown>): void;
  setHandler(handler: NativeCallback<{ readonly items: readonly SharedItem[] }>): void;
  load(item: SharedItem, success: NativeCallback<string>): void;
}

export interface FileTransferPlugin {
  /** Saves the file under the path, which is taken as it stands: nothing in it is decoded. */
  download(url: string, path: string): Promise<unknown>;
}

/** Shows a file of the device with the app that the device has for its type. */
export interface FileOpenerPlugin {
  open(path: string, mimeType: string | null): Promise<unknown>;
}

/** Folders of the device, each ending in "/". */
export interface FileSystemPaths {
  readonly externalRootDirectory?: string;
  readonly applicationStorageDirectory?: string;
}

/** Files that the device may delete whenever the app doesn't run. */
export interface TemporaryFileSystem {
  /** Creates or replaces the file. Gives its URL once it is written and can be read back. */
  write(name: string, data: Blob): Promise<string>;
  remove(name: string): Promise<unknown>;
}

export interface BackgroundFetchPlugin {
  configure(
    callback: () => void,
    failure: NativeCallback<unknown>,
    options: Readonly<Record<string, unknown>>,
  ): void;
}

export interface LocalNotification {
  readonly title: string;
  readonly actions: readonly { readonly id: string; readonly title: string }[];
}

export interface LocalNotificationPlugin {
  schedule(notification: LocalNotification): Promise<unknown>;
}

/** The number on the app's icon. */
export interface BadgePlugin {
  set(count: number, success: NativeCallback<number>, error: NativeCallback<unknown>): void;
  increase(count: number, success: NativeCallback<number>, error: NativeCallback<unknown>): void;
  decrease(count: number, success: NativeCallback<number>, error: NativeCallback<unknown>): void;
  get(success: NativeCallback<number>, error: NativeCallback<unknown>): void;
}

/** What the app reads of a push message: the object that it is about. */
export interface PushMessage {
  readonly id?: number | string;
  /** An `ObjectType`. */
  readonly context?: string;
  /** The form of a filled-in form. */
  readonly form_id?: number | string;
}

export interface PushPlugin {
  /** Hands over each message that the user tapped. */
  onBackgroundMessage(handler: NativeCallback<PushMessage>): void;
  /** Hands over each message that comes while the app is used. */
  onMessage(handler: NativeCallback<PushMessage>): void;
  /** Fails when the user refuses. With `forceShow`, messages show up also while the app is used. */
  requestPermission(options: { readonly forceShow: boolean }): Promise<unknown>;
  getToken(): Promise<string>;
  /** Settles once, when the token was renewed. */
  onTokenRefresh(): Promise<unknown>;
  deleteToken(): Promise<unknown>;
}

/**
 * What the native shell around the web view offers. Each part may be missing: in a browser nearly
 * all of them are.
 */
export interface NativeBridge {
  readonly platformId?: string;
  readonly device?: DevicePlugin;
  readonly permissions?: PermissionsPlugin;
  readonly haptics?: HapticsPlugin;
  readonly share?: SharePlugin;
  readonly fileTransfer?: FileTransferPlugin;
  readonly fileOpener?: FileOpenerPlugin;
  readonly filePaths?: FileSystemPaths;
  readonly temporaryFiles?: TemporaryFileSystem;
  readonly backgroundFetch?: BackgroundFetchPlugin;
  readonly localNotifications?: LocalNotificationPlugin;
  readonly badge?: BadgePlugin;
  readonly push?: PushPlugin;
}

declare global {
  interface Window {
    /** Set by the native shell before the app's code runs. */
    nativeBridge?: NativeBridge;
  }
}

/** The native side as it is now; its parts may appear up to the event "deviceready". */
export function nativeBridge(): NativeBridge {
  return window.nativeBridge ?? {};
}
