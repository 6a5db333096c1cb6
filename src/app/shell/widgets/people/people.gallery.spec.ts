/*
 * Lays out profile pictures and contact rows in one component and hands it to `itLooksRight` under
 * the name 'people'. The sample people all derive from `LEA` and differ in what may change the
 * look: with or without a picture, absent, or with long texts. A change to `LEA` therefore reaches
 * every sample that doesn't override the field.
 */
import { Component } from '@angular/core';

import { itLooksRight } from '@testing/gallery';
import { samplePicture } from '@testing/sample-pictures';
import {
  ContactListItemComponent,
  ListedPerson,
} from './contact-list-item/contact-list-item.component';
import { ProfileImageComponent } from './profile-image/profile-image.component';

const LEA: ListedPerson = {
  id: 1,
  first_name: 'Lea',
  last_name: 'Meier',
  position: 'Disponentin',
  slogan: 'Immer mit der Ruhe.',
  profile_image_url: samplePicture(200),
};
/**
 * An empty address counts as no picture, so the initials "MB" appear; position and slogan stay
 * those of `LEA`.
 */
const MARCO = { ...LEA, id: 2, first_name: 'Marco', last_name: 'Bianchi', profile_image_url: '' };

@Component({
  selector: 'zen-people-gallery',
  imports: [ContactListItemComponent, ProfileImageComponent],
  template: `
    @for (person of [LEA, MARCO]; track person.id) {
      <div class="line">
        @for (size of ['small', 'medium', 'shooting', 'default']; track size) {
          <zen-base-profile-image [account]="person" [size]="size" />
        }
      </div>
      <zen-base-profile-image size="small" [account]="person" [showName]="true" />
    }
    <div>
      <zen-base-contact-list-item [contact]="LEA" />
      <zen-base-contact-list-item [contact]="LONG" />
      <zen-base-contact-list-item [contact]="ABSENT" />
      <zen-base-contact-list-item subline="has read it on Monday" [contact]="MARCO" />
    </div>
  `,
  styles: `
    :host {
      display: grid;
      max-width: 700px;
      margin: auto;
      padding: 20px;
      gap: 16px;
    }
    .line {
      display: flex;
      align-items: center;
      gap: 12px;
    }
  `,
})
class PeopleGalleryComponent {
  /**
   * A template sees only members of its class, so the constants are repeated as fields.
   */
  protected readonly LEA = LEA;
  protected readonly MARCO = MARCO;
  /**
   * `undefined` takes away the position that the spread brings along, while the slogan stays.
   */
  protected readonly ABSENT = { ...MARCO, is_absent: true, position: undefined };
  /**
   * The name alone has 36 characters and the slogan 56, to show how a row copes with texts that
   * don't fit.
   */
  protected readonly LONG: ListedPerson = {
    ...LEA,
    first_name: 'Maximiliane-Josephine',
    last_name: 'von Hohenstein',
    position: 'Stellvertretende Leiterin der Spedition',
    slogan: 'Wer früh plant, hat am Abend Zeit für die schönen Dinge.',
  };
}

describe('people as pictures and rows', () => itLooksRight('people', PeopleGalleryComponent));
