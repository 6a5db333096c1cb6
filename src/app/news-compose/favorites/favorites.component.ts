import { Component } from '@angular/core';

/** What the user has marked with a star. */
@Component({ selector: 'zen-base-favorites', template: '' })
export class FavoritesComponent {}
