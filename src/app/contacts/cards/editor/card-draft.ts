import { computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { ImageService } from '@attachments/image.service';
import { fileFromDataUrl } from '@attachments/media/data-url';
import { ProfileService } from '@core/account/profile.service';
import { isValidDate } from '@shell/inputs/date-time-input/date-text';
import { Sending } from '@shell/page/sending';
import { ContactRecord } from '../../contact.model';
import {
  AppreciationCreateData,
  AppreciationRecord,
  CardColorTheme,
  CardIcon,
} from '../appreciation.model';
import { AppreciationService } from '../appreciation.service';

/** The own picture of a card. */
export interface AppreciationCustomImage {
  /** What is shown: a data URL, or the address of the picture that the card has already. */
  readonly source: string;
  /** The picked file; none for the picture that the card has already. */
  readonly image?: File;
  readonly cropImg?: Blob;
}

/** A card while it is written. It outlives the screens of the editor. */
export class CardDraft {
  private readonly _appreciationService = inject(AppreciationService);
  private readonly _imageService = inject(ImageService);
  private readonly _profileService = inject(ProfileService);

  readonly themes = toSignal(this._appreciationService.appreciationColorThemes$, {
    requireSync: true,
  });
  readonly icons = toSignal(this._appreciationService.appreciationIcons$, { requireSync: true });

  private readonly _theme = signal<CardColorTheme | null>(null);
  private readonly _icon = signal<CardIcon | null>(null);
  private readonly _customImage = signal<AppreciationCustomImage | null>(null);
  /** Stays on offer when an icon is chosen instead. */
  readonly customImage = this._customImage.asReadonly();
  readonly themeSelected = computed(() => this._theme() ?? this.themes().at(0));
  /** None while the own picture is chosen. */
  readonly iconSelected = computed(
    () => this._icon() ?? (this.customImage() ? undefined : this.icons().at(0)),
  );
  readonly customImageSelected = computed(() => (this.iconSelected() ? null : this.customImage()));
  readonly pictureUpload = new Sending();

  readonly title = signal('');
  readonly message = signal('');
  readonly receivers = signal<readonly ContactRecord[]>([]);
  readonly isPublishedFrom = signal(false);
  /** Null while the day or the time is missing. */
  readonly publishedFromDt = signal<Date | null>(new Date());
  readonly isTimeMissing = computed(
    () => this.isPublishedFrom() && !isValidDate(this.publishedFromDt()),
  );

  /** The card as its receivers will see it; null while something is missing. */
  readonly previewData = computed((): AppreciationRecord | null => {
    const color_theme = this.themeSelected();
    const icon = this.iconSelected() ?? null;
    const image = this.customImageSelected()?.source ?? null;
    const [title, message, receivers] = [this.title(), this.message(), this.receivers()];
    if (!color_theme || !(icon ?? image) || !title.trim() || !message.trim() || !receivers.length) {
      return null;
    }
    if (this.isTimeMissing()) {
      return null;
    }
    const owner_info = this._profileService.account;
    return {
      id: 0,
      owner_info,
      color_theme,
      icon,
      image,
      title,
      message,
      publish_from: null,
      receivers,
    };
  });

  private readonly _original = signal<AppreciationRecord | null>(null);
  private readonly _hasOtherLookOrTime = computed(() => {
    const card = this._original();
    const time = this.isPublishedFrom() ? this.publishedFromDt() : null;
    return (
      !!card &&
      (this._theme()?.id !== card.color_theme.id ||
        this._icon()?.id !== card.icon?.id ||
        minuteOf(time) !== minuteOf(card.publish_from))
    );
  });
  /** It holds words, people or a picture that would be lost with it, or any change of a stored card. */
  readonly isChanged = computed(() => {
    const { title = '', message = '', receivers = [] } = this._original() ?? {};
    const idsOf = (people: readonly ContactRecord[]) => people.map(({ id }) => id).join();
    return (
      this.title() !== title ||
      this.message() !== message ||
      idsOf(this.receivers()) !== idsOf(receivers) ||
      !!this.customImage()?.image ||
      this._hasOtherLookOrTime()
    );
  });

  takeOver(card: AppreciationRecord): void {
    this._original.set(card);
    this._theme.set(card.color_theme);
    this._icon.set(card.icon);
    this._customImage.set(card.image ? { source: card.image } : null);
    this.title.set(card.title);
    this.message.set(card.message);
    this.receivers.set(card.receivers);
    if (card.publish_from) {
      this.isPublishedFrom.set(true);
      this.publishedFromDt.set(new Date(card.publish_from));
    }
  }

  chooseTheme(theme: CardColorTheme): void {
    this._theme.set(theme);
  }

  /** Null chooses the own picture. */
  chooseIcon(icon: CardIcon | null): void {
    this._icon.set(icon);
  }

  pickPicture(file: File): void {
    this.pictureUpload.send(this._imageService.imagePreview$(file), {
      done: ({ image, url }) => {
        this._customImage.set({ source: image || url, image: file });
        this.chooseIcon(null);
      },
    });
  }

  crop(dataUrl: string): void {
    this._customImage.update(
      (picture) =>
        picture && { ...picture, source: dataUrl, cropImg: fileFromDataUrl(dataUrl, '') },
    );
  }

  removeReceiver({ id }: ContactRecord): void {
    this.receivers.update((receivers) => receivers.filter((receiver) => receiver.id !== id));
  }

  createData(): AppreciationCreateData {
    const picture = this.customImageSelected();
    return {
      color_theme: this.themeSelected()?.id ?? null,
      icon: this.iconSelected()?.id ?? null,
      image: picture?.cropImg ?? picture?.image ?? null,
      imageName: picture?.image?.name ?? '',
      title: this.title(),
      message: this.message(),
      publish_from: this.isPublishedFrom() ? this.publishedFromDt() : null,
      receivers: this.receivers().map(({ id }) => id),
    };
  }
}

/** The fields know no seconds. */
function minuteOf(time: Date | string | null): number {
  return time ? Math.floor(new Date(time).getTime() / 60_000) : 0;
}
